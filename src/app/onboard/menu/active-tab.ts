/** A section of the page, in the coordinates of the element that scrolls. */
export interface Section {
  top: number;
  height: number;
}

/** How the strip of tabs covers the page. */
export interface StripPlace {
  /** Added to the target of a tap. Below 0 it leaves room above the section. */
  scrollOffset: number;
  safeAreaTop: number;
}

/** One line of text with its padding and the border below. */
const STRIP_HEIGHT = 53;
/** Scrolling may stop slightly beside its target. */
const TOLERANCE = 5;

/** The scroll position that shows the section just below the strip. */
export const targetOf = ({ top }: Section, { scrollOffset, safeAreaTop }: StripPlace) => top + scrollOffset - safeAreaTop - STRIP_HEIGHT;

/** The scroll position at which the section has just disappeared under the strip. */
export const getElementBottomScroll = ({ top, height }: Section, { safeAreaTop }: StripPlace) => top + height - safeAreaTop - STRIP_HEIGHT;

/** The index of the section that is being read; -1 below the last one. A tapped section counts as soon as the page has stopped there. */
export function activeTab(scroll: number, sections: readonly (Section | undefined)[], place: StripPlace, tapped = -1): number {
  const read = scroll ? sections.findIndex((section) => section && getElementBottomScroll(section, place) >= scroll + 1) : 0;
  const target = sections[tapped];
  return target && Math.abs(targetOf(target, place) - scroll) < TOLERANCE ? tapped : read;
}
