/** The deployment's settings, as the page shell (index.html) hands them over. */
export interface RuntimeConfig {
  main_kavoro_url: string
  api_base_path: string
  pusher_key: string
  auth_endpoint: string
  ws_host: string
  wss_port: number
  websockets_encrypted: boolean | string
  environment: string
  kavoro_client_url: string
  totp_secret: string
  maps_key: string
  /** Staff can leave the kiosk with this code, too, and not only with their password. Empty: there is no code. */
  master_standalone_key: string | number
  _app: { basePath: string; assetsPath: string; cdnURL: string | null }
}

declare global {
  interface Window {
    kavoro: {
      config: RuntimeConfig
      /** The page shell's request for the signed-in user, sent before the scripts have loaded. */
      user?: { who: string | undefined; answer: Promise<unknown>; giveUp: () => void }
    }
  }
}

export const config = window.kavoro.config

/** The address that every request of the store is relative to. */
export const serviceUrl = config.api_base_path

/** The host of the cookie session's own endpoints. */
export const sessionUrl = import.meta.env.VITE_SESSION_URL || serviceUrl

/** The id of the build that runs here. */
export const build = import.meta.env.VITE_BUILD
