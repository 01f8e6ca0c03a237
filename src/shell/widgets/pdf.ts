// The build for browsers that are a few years old: it runs on every desk.
import { getDocument, GlobalWorkerOptions } from 'pdfjs-dist/legacy/build/pdf.mjs'
// As a script of the build, since some web servers don't know files that end in .mjs.
import worker from 'pdfjs-dist/legacy/build/pdf.worker.min.mjs?worker&url'

GlobalWorkerOptions.workerSrc = worker

export const openPdf = (url: string) => getDocument({ url })
