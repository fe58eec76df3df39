/** Does what a tap asks for once the screen has answered the tap itself. */
export function afterPaint(work: () => void) {
  requestAnimationFrame(() => setTimeout(work));
}
