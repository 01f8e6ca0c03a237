import { inflateRawSync } from 'node:zlib'

/** The files of a zip archive, as texts. */
function unzip(archive: Buffer): Map<string, string> {
  const files = new Map<string, string>()
  const end = archive.lastIndexOf('PK\x05\x06', undefined, 'latin1')
  let at = archive.readUInt32LE(end + 16)
  for (let left = archive.readUInt16LE(end + 10); left > 0; left--) {
    const isPacked = archive.readUInt16LE(at + 10) > 0
    const size = archive.readUInt32LE(at + 20)
    const [name, extra, comment] = [28, 30, 32].map((offset) => archive.readUInt16LE(at + offset)) as [
      number,
      number,
      number,
    ]
    const header = archive.readUInt32LE(at + 42)
    const start = header + 30 + archive.readUInt16LE(header + 26) + archive.readUInt16LE(header + 28)
    const content = archive.subarray(start, start + size)
    files.set(archive.toString('utf8', at + 46, at + 46 + name), String(isPacked ? inflateRawSync(content) : content))
    at += 46 + name + extra + comment
  }
  return files
}

const entities: Record<string, string> = { lt: '<', gt: '>', quot: '"', apos: "'", amp: '&' }
const textOf = (xml: string) =>
  [...xml.matchAll(/<t[^>]*>([^<]*)<\/t>/g)]
    .map(([, text]) => text!.replace(/&(\w+);/g, (whole, name) => entities[name] ?? whole))
    .join('')

/** "B7" is in column 1. */
const columnOf = (cell: string) =>
  [...cell.replace(/\d/g, '')].reduce((column, letter) => column * 26 + letter.charCodeAt(0) - 64, 0) - 1

/** The rows of a spreadsheet's first sheet without the headings; undefined when the file is no spreadsheet. */
export async function readSheet(file: File): Promise<string[][] | undefined> {
  try {
    const files = unzip(Buffer.from(await file.arrayBuffer()))
    const shared = [...(files.get('xl/sharedStrings.xml') ?? '').matchAll(/<si>(.*?)<\/si>/gs)].map(([, xml]) =>
      textOf(xml!),
    )
    const rows = [...files.get('xl/worksheets/sheet1.xml')!.matchAll(/<row[^>]*>(.*?)<\/row>/gs)].map(([, row]) => {
      const cells: string[] = []
      for (const [, attributes, content] of row!.matchAll(/<c ([^>]*[^/>])>(.*?)<\/c>/gs)) {
        const value = /<v>([^<]*)<\/v>/.exec(content!)?.[1] ?? textOf(content!)
        const column = columnOf(/r="([A-Z]+\d+)"/.exec(attributes!)![1]!)
        cells[column] = attributes!.includes('t="s"') ? shared[Number(value)]! : value
      }
      return Array.from(cells, (cell) => cell ?? '')
    })
    return rows.slice(1)
  } catch {
    return undefined
  }
}
