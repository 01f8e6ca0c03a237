import { kit } from '@/shell/kit'
import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { currentLanguage, loadTexts } from '@/core/texts'
import WidgetsPage from './WidgetsPage.vue'

currentLanguage.value = 'en'
await loadTexts('en')
kit.theme.change(location.hash === '#dark' ? 'dark' : 'light')
createApp(WidgetsPage).use(createPinia()).use(kit).mount('#app')
