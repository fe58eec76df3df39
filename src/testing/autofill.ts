/** Fills in a field as a browser does with stored data: no key is pressed, and the whole text is there at once. */
export function autofill(field: HTMLInputElement, text: string) {
  field.value = text;
  field.dispatchEvent(new Event('input', { bubbles: true }));
}
