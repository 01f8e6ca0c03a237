import { defineStore } from 'pinia'
import { ref } from 'vue'
import { http, multipart, path, type Answer, type Messages } from '@/platform/http'
import type { Gym } from './gyms'
import { useRoot } from './index'

export type AccountType = 'owner' | 'manager' | 'trainer' | 'client' | 'admin'

/** A person's role in a gym. */
export interface Account {
  id: number
  type: AccountType
  type_title?: string
  /** Null for an operator. */
  gym: Gym | null
  connectable_id?: number | null
  connectable?: { permissions?: string[] } | null
}

/** The signed-in person. */
export interface User {
  id: number
  name: string
  email: string | null
  username: string | null
  /** The version of the picture. */
  image: string | null
  profile_picture_public_path: string | null
  /** "google": signed in there, so without a password here. */
  signed_via: string | null
  phone_number: string | null
  account: Account
  accounts: Pick<Account, 'id' | 'type' | 'type_title'>[]
}

export interface UserAnswer {
  user: User
  impersonated: boolean
}

export interface StaffMember extends Pick<User, 'id' | 'name' | 'email' | 'username'> {
  account: {
    connectable_id: number
    /** Holds "Owner" for an owner. */
    connectable_type: string
  }
}

/** An operator's own account says nothing about impersonation. */
export function noteImpersonation({ user, impersonated }: UserAnswer) {
  if (user?.account?.type !== 'admin') useRoot().impersonating = Boolean(impersonated)
}

export const useUsers = defineStore('users', () => ({
  /** Somebody has signed out since the page was loaded. */
  wasSignedOut: ref(false),

  async getAuthUser(): Answer<UserAnswer> {
    const response = await http.get<UserAnswer>('api/v2/user')
    noteImpersonation(response.data)
    return response
  },

  getStaff: (): Answer<{ staff: StaffMember[] }> => http.get('api/v2/user/gym/staff'),

  /** Screens use the session's `switchAccount`, which tells the other tabs. */
  switchAccount: ([accountId]: [accountId: number]): Answer =>
    http.post('api/v2/user/accounts/switch', { account_id: accountId }, { changesPerson: true, timeout: 20_000 }),

  updateProfile: ([name, email, username]: [
    name: string,
    email: string | null,
    username: string | null,
  ]): Answer<Messages> => http.put('api/v2/user/profile', { name, email, username }),

  updatePassword: ([password, oldPassword]: [password: string, oldPassword: string]): Answer<Messages> =>
    http.put('api/v2/user/password', { password, old_password: oldPassword }),

  uploadProfilePicture([userId, picture]: [userId: number, picture: BlobPart]): Answer<Messages> {
    const form = new FormData()
    form.append('profile_picture', new File([picture], 'filename.jpg'))
    return http.post(path`api/v1/app/user/${userId}/update/picture`, form, multipart)
  },
}))
