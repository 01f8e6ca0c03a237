export default import.meta.glob('./*.vue', { eager: true, import: 'default' })
