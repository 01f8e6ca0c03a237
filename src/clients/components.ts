export default import.meta.glob(['./*.vue', './CategoriesWrapper.ts'], { eager: true, import: 'default' })
