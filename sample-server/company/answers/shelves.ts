/*
 * Lets a company sort its goods onto shelves in a tree of two levels. The shelves lie in one flat
 * list on the office, where pid names the parent and 0 stands for the top; treeOf nests them anew
 * for each request. Saving and deleting keep the tree whole: a parent must be a top shelf, and a
 * shelf goes only when no shelf and no goods depend on it.
 */
import { ok, type Answers } from '../../answer.ts'
import { categories } from '../../shop/data/categories.ts'
import { goodsOf, listingOf } from '../listings.ts'
import { demand, demandRight, findOffice, forSeller, shelvesBelow, type Office, type SellerCall, type Shelf } from '../offices.ts'

/**
 * Two levels are enough, because 'company.region_category' accepts only top shelves as parents.
 */
const treeOf = (office: Office) => shelvesBelow(office, 0).map(({ id, name }) => ({ id, name, children: shelvesBelow(office, id) }))

function shelfIn({ fields, office }: SellerCall): Shelf {
  const shelf = office.shelves.find(({ id }) => id === fields.number('id'))
  demand(shelf, '分类不存在')
  return shelf
}

export const shelfAnswers: Answers = {
  // Buyers ask for it too.
  'company.category_list': ({ fields, world }) => {
    const office = findOffice(world, fields.number('company_id'))
    demand(office, '店铺不存在')
    return ok({ list: treeOf(office).map(({ children, ...first }) => ({ ...first, child: children })) })
  },

  'company.goods_cate': forSeller({ names: 'company_id' }, ({ fields, office }) => ok(fields.number('type') ? treeOf(office) : categories)),

  'company.category_details': forSeller({ names: 'company_id', right: 'cate' }, call => {
    const shelf = shelfIn(call)
    return ok({ ...shelf, pid_name: call.office.shelves.find(({ id }) => id === shelf.pid)?.name ?? '' })
  }),

  'company.region_category': forSeller({ names: 'company_id' }, call => {
    const { fields, world, office } = call
    // An id means a change, none or 0 a new shelf. The right needed depends on this, so it is
    // checked here and not in the options of forSeller.
    const stored = fields.number('id') ? shelfIn(call) : undefined
    demandRight(call, stored ? 'cate_edit' : 'cate_add')
    const name = fields.text('name')
    // A stored shelf keeps its parent whatever pid is sent.
    const pid = stored?.pid ?? fields.number('pid')
    demand(name && name.length <= 8, '请填写分类名称，不超过八个字符')
    demand(/^\d{0,6}$/.test(fields.text('weigh')), '分类排序须为数字')
    demand(!pid || shelvesBelow(office, 0).some(({ id }) => id === pid), '一级分类不存在')
    // Names must differ only among shelves with the same parent. The shelf being changed is
    // skipped, or it could not be saved under its own name.
    demand(shelvesBelow(office, pid).every(shelf => shelf === stored || shelf.name !== name), '该分类已存在')
    const typed = { name, pid, weigh: fields.number('weigh') }
    if (stored) Object.assign(stored, typed)
    else office.shelves.push({ ...typed, id: world.newId() })
    return ok(null, '保存成功')
  }),

  'company.category_del': forSeller({ names: 'company_id', right: 'cate_del' }, call => {
    const { world, office } = call
    const shelf = shelfIn(call)
    // Nothing is deleted while shelves lie below this one. The reply is no error, but its data is
    // null instead of 1.
    if (shelvesBelow(office, shelf.id).length) return ok(null)
    demand(goodsOf(world, office).every(goods => listingOf(world, goods).shelfId !== shelf.id), '该分类下还有商品，不能删除')
    office.shelves = office.shelves.filter(other => other !== shelf)
    return ok(1, '删除成功')
  }),
}
