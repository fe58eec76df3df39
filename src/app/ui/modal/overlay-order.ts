/** Ionic's overlays. Each one opens one level above all the others, and its z-index is its level. */
const phoneOverlays = 'ion-modal, ion-alert, ion-action-sheet, ion-popover, ion-loading';
const LOWEST_LEVEL = 20_000;

export const levelOf = (overlay: HTMLElement) => Number(overlay.style.zIndex);

const shownLevels = () =>
  [...document.querySelectorAll<HTMLElement>(`:is(${phoneOverlays}):not(.overlay-hidden)`)].map((overlay) => levelOf(overlay));

/** The level of Ionic's topmost overlay, or the lowest level if none is open. */
export const topLevel = () => Math.max(LOWEST_LEVEL, ...shownLevels());

/** The overlay that contains an element. For dialogs and panels, this is the container of all those on the same level. */
export const overlayAround = (element: Element) => element.closest<HTMLElement>(`.cdk-overlay-container, ${phoneOverlays}`);

/** Whether one of Ionic's overlays has opened above the dialog, panel or modal that contains `element`. */
export function isCovered(element: Element) {
  const own = overlayAround(element);
  return !!own && shownLevels().some((level) => level > levelOf(own));
}

/** Whether `element` is in something that has opened above Ionic's `overlay`. */
export function liesAbove(element: Element, overlay: HTMLElement) {
  const own = overlayAround(element);
  return !!own && own !== overlay && levelOf(own) >= levelOf(overlay);
}

/** Whether a modal, an alert or a dialog is open. */
const hasOverlay = () => shownLevels().length > 0 || !!document.querySelector('cdk-dialog-container');

const pageCovers = `:is(${phoneOverlays}):not(.overlay-hidden), cdk-dialog-container, ion-menu.show-menu, .covers-page`;

/** A closed list, modal or dialog stays in the document until it has faded out, but can't be pressed any more. */
const isClosing = (cover: HTMLElement) =>
  cover.matches('.kit-panel-closing') ||
  cover.style.pointerEvents === 'none' ||
  !!cover.querySelector<HTMLElement>('shared-base-modal .frame')?.inert;

/** Whether anything is open that going back must close before it leaves the page. */
export const isPageCovered = () =>
  [...document.querySelectorAll<HTMLElement>(pageCovers)].some((cover) => isOnShownPage(cover) && !isClosing(cover));

/** Pages that the traveller has left stay in the document. */
export const isOnShownPage = (element: Element) => !element.closest('.ion-page-hidden');

/** Whether the page, dialog or modal that contains `element` is on top. */
export function isOnTop(element: Element) {
  const overlays = [...document.querySelectorAll(`:is(${phoneOverlays}):not(.overlay-hidden), cdk-dialog-container`)];
  const own = element.closest(`${phoneOverlays}, cdk-dialog-container`);
  const level = (overlay: Element) => levelOf(overlayAround(overlay)!);
  const isAbove = (other: Element) =>
    !own ||
    level(other) > level(own) ||
    (level(other) === level(own) && !!(own.compareDocumentPosition(other) & Node.DOCUMENT_POSITION_FOLLOWING));
  return isOnShownPage(element) && !overlays.some((other) => other !== own && isAbove(other));
}

/** Hides the pages from screen readers while an overlay is open. */
export function hideCoveredPages() {
  const pages = document.querySelector('ion-router-outlet');
  if (hasOverlay()) pages?.setAttribute('aria-hidden', 'true');
  else pages?.removeAttribute('aria-hidden');
}
