import authenticate from './authenticate'
import pictures from './pictures'
import users from './users'

/** Every resource of the service; the first route that matches answers. */
export const resources = [authenticate, pictures, users]
