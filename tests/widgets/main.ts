import { currentLanguage, loadTexts } from '@/platform/texts'
import { kit } from '@/shell/kit'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import WidgetsPage from './WidgetsPage.vue'

currentLanguage.value = 'en'
await loadTexts('en')
kit.theme.change(location.hash === '#dark' ? 'dark' : 'light')
createApp(WidgetsPage).use(createPinia()).use(kit).mount('#app')
