/** Adds texts to an element's description for screen readers, or removes them, by their ids. Leaves other descriptions alone. */
export function describe(element: Element, texts: Readonly<Record<string, boolean>>) {
  const others = element.getAttribute('aria-describedby')?.split(' ') ?? [];
  const ids = [...others.filter((id) => !(id in texts)), ...Object.keys(texts).filter((id) => texts[id])].filter(Boolean);
  if (ids.length) element.setAttribute('aria-describedby', ids.join(' '));
  else element.removeAttribute('aria-describedby');
}

/** The element that can have the focus: the bound element itself, or the first one inside it. */
export function formElement(bound: HTMLElement | null) {
  const native = 'input, textarea, select, button';
  return bound?.matches(native) ? bound : bound?.querySelector<HTMLElement>(native);
}

/** The label without its mark for required and optional fields. A group has its name in `aria-label`. */
export const labelOf = (field: HTMLElement) =>
  (field as HTMLInputElement).labels?.[0]?.textContent.replace(/\*|\(Optional\)/, '').trim() ?? field.getAttribute('aria-label') ?? '';
