/** Imitates what a browser does when somebody presses a key or pastes a text. */
export function insert(field: HTMLInputElement, data: string) {
  const event = new InputEvent('beforeinput', { inputType: 'insertText', data, bubbles: true, cancelable: true });
  if (!field.dispatchEvent(event)) return;
  field.setRangeText(data, field.selectionStart!, field.selectionEnd!, 'end');
  field.dispatchEvent(new InputEvent('input', { inputType: 'insertText', data, bubbles: true }));
}

/** Types a text key by key, as people do. A mask may treat it differently from a text that comes as a whole. */
export function pressKeys(field: HTMLInputElement, text: string) {
  field.focus();
  for (const key of text) insert(field, key);
}

/** Imitates a browser that fills in a field: no key is pressed, and the whole text is there at once. */
export function autofill(field: HTMLInputElement, text: string) {
  field.value = text;
  field.dispatchEvent(new Event('input', { bubbles: true }));
}
