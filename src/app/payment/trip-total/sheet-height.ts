/** The space above the open sheet: the page's header and a gap. */
const ABOVE = 64 + 8 + 15;
const LEAST = 350;

/** The height available to sheet and footer together. `below` is the height of anything under them, such as the tabs. */
export const computeExpandedHeight = (windowHeight: number, below = 0) => Math.max(windowHeight - below - ABOVE, LEAST);

/** The part of that height that is left for the sheet. */
export const panelHeight = (expandedHeight: number, footerHeight: number) => Math.max(expandedHeight - footerHeight, 0);
