import { readFile } from 'node:fs/promises'
import { extname, join, normalize } from 'node:path'
import { promisify } from 'node:util'
import { brotliCompress } from 'node:zlib'

const types: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript',
  '.mjs': 'text/javascript',
  '.css': 'text/css',
  '.json': 'application/json',
  '.webmanifest': 'application/manifest+json',
  '.svg': 'image/svg+xml',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.ico': 'image/x-icon',
  '.txt': 'text/plain; charset=utf-8',
  '.mp3': 'audio/mpeg',
  '.pdf': 'application/pdf',
  '.woff2': 'font/woff2',
}
const packed = new Set(['.html', '.js', '.mjs', '.css', '.json', '.svg', '.webmanifest'])
const brotli = promisify(brotliCompress)

/** Serves a built client as its web server would: every path that is no file gets the page shell. */
export function createFiles(folder: string, packs: boolean) {
  const cache = new Map<string, { body: Uint8Array<ArrayBuffer>; headers: Record<string, string> }>()

  async function load(path: string) {
    const cached = cache.get(path)
    if (cached) return cached
    const ending = extname(path)
    const content = await readFile(join(folder, normalize(path)))
    const headers: Record<string, string> = {
      'Content-Type': types[ending] ?? 'application/octet-stream',
      'X-Content-Type-Options': 'nosniff',
      'Content-Security-Policy': "base-uri 'self'; frame-ancestors 'self'; object-src 'none'",
      'Cache-Control': path.startsWith('/assets/') ? 'public, max-age=31536000, immutable' : 'no-cache',
    }
    const isPacked = packs && packed.has(ending)
    if (isPacked) headers['Content-Encoding'] = 'br'
    const file = { body: new Uint8Array(isPacked ? await brotli(content) : content), headers }
    if (path.startsWith('/assets/')) cache.set(path, file) // the other files keep their names when a new build changes them
    return file
  }

  return async (path: string): Promise<Response> => {
    const isPage = !extname(path)
    try {
      const { body, headers } = await load(isPage ? '/index.html' : path)
      return new Response(body, { headers })
    } catch {
      return new Response('Not found', { status: 404 })
    }
  }
}
