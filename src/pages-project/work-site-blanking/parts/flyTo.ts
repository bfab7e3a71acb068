/**
 * Puts a small fixed dot on the page body, animates it with the Web Animations API and removes it
 * when the animation finishes.
 */
const FLIGHT_MS = 450
const SIZE = 14

/** A dot flies from the tapped place to where the material has gone. */
export function flyTo(target: Element, { clientX, clientY }: MouseEvent) {
  if (matchMedia('(prefers-reduced-motion: reduce)').matches) return
  const { left, top, width, height } = target.getBoundingClientRect()
  const dot = document.createElement('i')
  Object.assign(dot.style, {
    position: 'fixed',
    zIndex: '2000',
    left: `${clientX - SIZE / 2}px`,
    top: `${clientY - SIZE / 2}px`,
    width: `${SIZE}px`,
    height: `${SIZE}px`,
    borderRadius: '50%',
    background: 'var(--danger)',
    pointerEvents: 'none',
  })
  document.body.append(dot)
  // The offset runs from the tap to the middle of the target: with left 300, width 40 and a tap at
  // x 100, the dot moves 220px to the right.
  const way = `translate(${left + width / 2 - clientX}px, ${top + height / 2 - clientY}px) scale(0.5)`
  dot.animate({ transform: ['none', way] }, { duration: FLIGHT_MS, easing: 'ease-in' }).onfinish = () => dot.remove()
}
