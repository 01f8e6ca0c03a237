// The build for browsers that are a few years old: it runs on every desk.
import { getDocument, GlobalWorkerOptions, PDFWorker } from 'pdfjs-dist/legacy/build/pdf.mjs'
// As a script of the build, since some web servers don't know files that end in .mjs.
import source from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker&url'

GlobalWorkerOptions.workerSrc = source
/** One for all documents: a page can show a hundred. Each document would otherwise start its own. */
const worker = new PDFWorker()

export const openPdf = (url: string) => getDocument({ url, worker })
