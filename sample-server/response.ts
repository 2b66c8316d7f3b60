import type { ServerResponse } from 'node:http'
import { asSeenFrom } from './origin.ts'

export function sendJson(response: ServerResponse, body: unknown): void {
  response.setHeader('content-type', 'application/json; charset=utf-8')
  response.setHeader('cache-control', 'no-store')
  response.end(asSeenFrom(response.req.headers, JSON.stringify(body)))
}

export function sendPicture(response: ServerResponse, picture: string): void {
  // The addresses end in .png and .jpg; browsers go by the content type.
  response.setHeader('content-type', 'image/svg+xml; charset=utf-8')
  response.setHeader('cache-control', 'public, max-age=604800')
  // Words of the address may stand in the picture, which can be opened as a page.
  response.setHeader('content-security-policy', "default-src 'none'; style-src 'unsafe-inline'")
  response.end(picture)
}

export function sendStatus(response: ServerResponse, status: number): void {
  response.statusCode = status
  response.end()
}
