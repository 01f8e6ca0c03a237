import type { Plugin } from 'vite'

/** Writes the build's version into its scripts and "/version.txt", so that an open page notices a newer build. */
export function buildVersion(id = new Date().toISOString().slice(0, 16).replace(/\D/g, '.')): Plugin {
  return {
    name: 'build-version',
    apply: 'build',
    config: () => ({ define: { 'import.meta.env.VITE_BUILD': JSON.stringify(id) } }),
    generateBundle() {
      this.emitFile({ type: 'asset', fileName: 'version.txt', source: id })
    },
  }
}
