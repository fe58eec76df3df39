/** Adds the texts with these ids to what a screen reader says of an element, or takes them away, and leaves the others alone. */
export function describe(element: Element, texts: Readonly<Record<string, boolean>>) {
  const others = element.getAttribute('aria-describedby')?.split(' ') ?? [];
  const ids = [...others.filter((id) => !(id in texts)), ...Object.keys(texts).filter((id) => texts[id])].filter(Boolean);
  if (ids.length) element.setAttribute('aria-describedby', ids.join(' '));
  else element.removeAttribute('aria-describedby');
}

/** The element that takes the focus: the one that a control is bound to, or the first inside it. */
export function formElement(bound: HTMLElement | null) {
  const native = 'input, textarea, select, button';
  return bound?.matches(native) ? bound : bound?.querySelector<HTMLElement>(native);
}
