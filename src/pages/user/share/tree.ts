import type { ServerNode, TreeMember } from '@/records/invitation'
import type { ServerNumber } from '@/records/reply'

export const sides = ['left', 'right'] as const
export type Side = (typeof sides)[number]

export interface Node extends TreeMember {
  collapsedCount: number
  /** The user's own node, at the root. */
  self: boolean
  left?: Node
  right?: Node
}

/** Asks for what lies beneath a member. The path names their place: "" is the root, "left.right" one of its grandchildren. */
export interface SubtreeWish {
  node_user_id: ServerNumber
  path: string
}

export function normalizeNode(sent: ServerNode | ServerNode[] | undefined, self = false): Node | undefined {
  const node = Array.isArray(sent) ? sent[0] : sent
  if (!node?.uid) return undefined
  return { ...node, collapsedCount: Number(node.collapsedCount) || 0, self, left: normalizeNode(node.left), right: normalizeNode(node.right) }
}

/** The tree with a fresh subtree at that path. One whose path leads nowhere is dropped. */
export function mergeNodeAtPath(tree: Node, path: string, subtree: Node): Node {
  if (!path) return { ...subtree, self: tree.self }
  const [side, ...rest] = path.split('.') as [Side, ...Side[]]
  const child = tree[side]
  return child ? { ...tree, [side]: mergeNodeAtPath(child, rest.join('.'), subtree) } : tree
}

export const hasChildren = ({ left, right }: Node): boolean => Boolean(left ?? right)

export const isFolded = (node: Node): boolean => !hasChildren(node) && node.collapsedCount > 0

export function badgeText(node: Node): string {
  if (isFolded(node)) return `折叠${node.collapsedCount}人`
  return Number(node.team) > 0 ? String(Number(node.team)) : '▶'
}
