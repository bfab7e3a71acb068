/** Which work is looked at: one of a room ("space"), an extra ("items"), or with `config` one of the library. */
export interface ShownQuota {
  id: string
  handleType?: 'space' | 'items'
  config?: boolean
}
