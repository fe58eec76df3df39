/** These parts of a page stay live while it is held still: the title, for screen readers, and the way back. */
const LIVE = 'h1, button[aria-label="Back"]';

/** The largest parts of an element that contain nothing live. */
function stillPartsOf(part: Element): Element[] {
  if (part.matches(LIVE)) return [];
  return part.querySelector(LIVE) ? [...part.children].flatMap(stillPartsOf) : [part];
}

/**
 * Holds a page still: nobody can press or type anything in its header and its column, except Back. Returns the function that ends this.
 * Browsers take the focus away from whatever is held still, so a page that is still shown gets it back.
 */
export function holdPageStill(page: HTMLElement): (isShown: boolean) => void {
  const focused = page.contains(document.activeElement) ? (document.activeElement as HTMLElement) : null;
  const headers = [...page.querySelectorAll('app-sky')].flatMap(stillPartsOf);
  const parts = [...headers, ...page.querySelectorAll('.page-column')].filter((part) => !part.hasAttribute('inert'));
  parts.forEach((part) => part.setAttribute('inert', ''));
  return (isShown) => {
    parts.forEach((part) => part.removeAttribute('inert'));
    // The traveller may have moved on, or a dialog may have opened.
    if (isShown && focused?.isConnected && document.activeElement === document.body) focused.focus({ preventScroll: true });
  };
}
