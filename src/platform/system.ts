export const systemInfo = () => ({ osName: 'android' })
