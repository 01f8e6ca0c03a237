import type { Plugin } from 'vite'

/** Names every build, in its scripts and in "/version.txt". By that an open page notices a newer one. */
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
