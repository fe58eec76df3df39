const focusable = ':is(input, textarea, select, button):enabled, [tabindex]';

/** Scrolls to the first mistake and focuses it, unless the traveller has typed on or gone to another field in the meantime. */
export function leadToMistake(find: () => HTMLElement | undefined, behavior: ScrollBehavior) {
  const { activeElement: begun, body } = document;
  const typed = textIn(begun);
  // Moving the focus now would send the traveller's typing to the wrong field.
  const hasMovedOn = () => ![begun, body].includes(document.activeElement) || textIn(begun) !== typed;
  // The messages and any section that has to open first need a moment to appear, and the focus waits until the page has scrolled.
  setTimeout(() => {
    if (hasMovedOn()) return;
    const wrong = find();
    wrong?.scrollIntoView({ behavior, block: 'center' });
    setTimeout(() => {
      if (hasMovedOn()) return;
      (wrong?.matches(focusable) ? wrong : wrong?.querySelector<HTMLElement>(focusable))?.focus({ preventScroll: true });
    }, 400);
  }, 100);
}

const textIn = (field: Element | null) => (field as Partial<HTMLInputElement> | null)?.value;

/** An invalid field in a closed panel can't be shown. Older browsers can't tell, so there every field counts as visible. */
export const isShown = (element: Partial<HTMLElement>) => element.checkVisibility?.({ visibilityProperty: true }) ?? true;

/** The visible fields and groups in this part of the page that are marked as wrong. */
export const findMistakes = (part: HTMLElement) =>
  [...part.querySelectorAll<HTMLElement>('[aria-invalid=true], [data-mistake]')].filter(isShown);

export const findFirstMistake = (part: HTMLElement): HTMLElement | undefined => findMistakes(part)[0];
