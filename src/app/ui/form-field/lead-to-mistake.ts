const focusable = 'input, textarea, select, button, [tabindex]';

/** Leads the traveller to the first mistake, as soon as it is there to be seen; whoever is at another field by then stays there. */
export function leadToMistake(find: () => HTMLElement | undefined, behavior: ScrollBehavior) {
  const { activeElement: begun, body } = document;
  // What is being typed would end up in the wrong field.
  const hasMovedOn = () => ![begun, body].includes(document.activeElement);
  // The messages need a moment to appear, as does a mistake that was folded away, and the focus waits until the scroll has ended.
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

/** A wrong field in a closed panel can't be led to. Older browsers don't tell. */
export const isShown = (element: Partial<HTMLElement>) => element.checkVisibility?.({ visibilityProperty: true }) ?? true;

/** The first field or group in a part of the page that says what is wrong with it. */
export const findFirstMistake = (part: HTMLElement) =>
  [...part.querySelectorAll<HTMLElement>('[aria-invalid=true], [data-mistake]')].find(isShown);
