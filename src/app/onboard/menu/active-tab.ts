/** A part of the page, in the coordinates of what scrolls. */
export interface Section {
  top: number;
  height: number;
}

/** How the strip of tabs lies over the page. */
export interface StripPlace {
  /** Added to where a tap leads; below 0 it leaves room above the section. */
  scrollOffset: number;
  safeAreaTop: number;
}

/** A line of text with its spacing and the border below. */
const STRIP_HEIGHT = 53;
/** A scroll may come to rest a little beside its target. */
const TOLERANCE = 5;

/** Scrolled so far, the page shows the section just under the strip. */
export const targetOf = ({ top }: Section, { scrollOffset, safeAreaTop }: StripPlace) => top + scrollOffset - safeAreaTop - STRIP_HEIGHT;

/** Scrolled so far, the section has just gone under the strip. */
export const getElementBottomScroll = ({ top, height }: Section, { safeAreaTop }: StripPlace) => top + height - safeAreaTop - STRIP_HEIGHT;

/** Which section is being read; -1 below the last one. The one that was tapped counts as soon as the page rests there. */
export function activeTab(scroll: number, sections: readonly (Section | undefined)[], place: StripPlace, tapped = -1): number {
  const read = scroll ? sections.findIndex((section) => section && getElementBottomScroll(section, place) >= scroll + 1) : 0;
  const target = sections[tapped];
  return target && Math.abs(targetOf(target, place) - scroll) < TOLERANCE ? tapped : read;
}
