/** The camera that the page shows, as its parameters name it. */
export interface SiteLiveQuery {
  /** The camera's own id. */
  id?: string
  /** Its serial number. */
  deviceNo?: string
  devicePlatform?: string
  projectId?: string
  customerId?: string
  /** Since when it watches the site, in milliseconds. */
  bindTime?: string
  tabType?: string
}
