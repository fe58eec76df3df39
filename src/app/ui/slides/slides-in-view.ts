/** Widths on screen are rarely whole pixels, so a slide at rest may be slightly off. */
const AT_REST = 0.02;

/** The visible slides and the nearest one, after the carousel has been scrolled by `slides` times its width. */
export function slidesInView(slides: number) {
  const nearest = Math.floor(slides + 0.5);
  const first = Math.floor(slides);
  return { focused: nearest, visible: Math.abs(slides - nearest) < AT_REST ? [nearest] : [first, first + 1] };
}
