export interface PushEvent {
  type: 'receive' | 'click'
  data: { title?: string; content?: string; payload?: unknown }
}

export async function getPushClientId(): Promise<string> {
  throw new Error('push:fail not supported')
}
