/** What stays free above the open sheet: the page's header, and some air. */
const ABOVE = 64 + 8 + 15;
const LEAST = 350;

/** How high sheet and footer may be together, above whatever stands below them, such as the tabs. */
export const computeExpandedHeight = (windowHeight: number, below = 0) => Math.max(windowHeight - below - ABOVE, LEAST);

/** What of that is left for the sheet. */
export const panelHeight = (expandedHeight: number, footerHeight: number) => Math.max(expandedHeight - footerHeight, 0);
