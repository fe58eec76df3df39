/** A width on screen is rarely a whole number of pixels, so a slide at rest may be off by a little. */
const AT_REST = 0.02;

/** Which slides a carousel shows when it has been scrolled by `slides` times its width, and which of them is nearest. */
export function slidesInView(slides: number) {
  const nearest = Math.floor(slides + 0.5);
  const first = Math.floor(slides);
  return { focused: nearest, visible: Math.abs(slides - nearest) < AT_REST ? [nearest] : [first, first + 1] };
}
