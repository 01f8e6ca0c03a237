/**
 * Colours that are the same in both themes. Each one names the colour of text on it, since white can't be read on
 * these.
 */
const shared = {
  info: '#26a69a',
  'on-info': '#000000',
  warning: '#ff9800',
  'on-warning': '#000000',
  success: '#4caf50',
  'on-success': '#000000',
  'primary-typography--dark': '#000000',
  'primary-typography--light': '#FFFFFF',
  'navy-blue': '#1C2A39',
}

const light = {
  dark: false,
  colors: {
    ...shared,
    background: '#FAFAFA',
    surface: '#FFFFFF',
    'surface-light': '#F1F3F5',
    'surface-bright': '#FFFFFF', // menus, and the knob of a switch
    'surface-variant': '#1C2A39', // tooltips and notices
    'on-background': '#1C2A39',
    'on-surface': '#1C2A39',
    'on-surface-variant': '#FFFFFF',
    primary: '#E0013F',
    accent: '#1C2A39',
    secondary: '#1C2A39',
    error: '#dd2c00',
    'on-error': '#FFFFFF',
    'reverse-background': '#1C2A39',
    'card-background': '#FFFFFF',
  },
  variables: {
    'border-color': '#1C2A39',
    'border-opacity': 0.14,
    'high-emphasis-opacity': 1,
    'medium-emphasis-opacity': 0.72,
    'disabled-opacity': 0.45,
    'hover-opacity': 0.05,
    'shadow-color': '#1C2A39',
    // The palette as text and icons, readable on every surface; base.css puts it in.
    'text-primary': '#D8003C',
    'text-success': '#2E7533',
    'text-warning': '#9A5900',
    'text-error': '#C62700',
    'text-info': '#167067',
  },
}

const dark = {
  dark: true,
  colors: {
    ...shared,
    background: '#222222',
    surface: '#1D1D1D',
    'surface-light': '#2B2B2B',
    'surface-bright': '#2B2B2B',
    'surface-variant': '#F2F2F2',
    'on-background': '#F2F2F2',
    'on-surface': '#F2F2F2',
    'on-surface-variant': '#131313',
    primary: '#E6194C',
    accent: '#131313',
    secondary: '#1D1D1D',
    error: '#f44336',
    'on-error': '#000000',
    'reverse-background': '#FFFFFF',
    'card-background': '#1D1D1D',
  },
  variables: {
    'border-color': '#FFFFFF',
    'border-opacity': 0.14,
    'high-emphasis-opacity': 1,
    'medium-emphasis-opacity': 0.72,
    'disabled-opacity': 0.45,
    'hover-opacity': 0.06,
    'text-primary': '#F46977',
    'text-success': '#61B763',
    'text-warning': '#FFA33C',
    'text-error': '#FC7261',
    'text-info': '#48AFA4',
  },
}

export const themes = { light, dark }
