import { facility } from './shell'

type Orientation = 'portrait' | 'landscape'

interface LockableOrientation extends ScreenOrientation {
  lock(orientation: Orientation): Promise<void>
}

/** Holds the screen upright or on its side however the phone is turned; most browsers refuse. */
export const lockOrientation = facility('lockOrientation', (orientation: Orientation) =>
  (screen.orientation as LockableOrientation).lock(orientation),
)
