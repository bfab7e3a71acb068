/** For the scan and the registration, and once a store has confirmed the visit for that as well. */
export const pointsFor = (isVerified: boolean) => (isVerified ? 30 : 25)
