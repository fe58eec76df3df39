/** Inserts text at the caret, as a browser does for a pressed key or a paste. */
export function insert(field: HTMLInputElement, data: string) {
  const event = new InputEvent('beforeinput', { inputType: 'insertText', data, bubbles: true, cancelable: true });
  if (!field.dispatchEvent(event)) return;
  field.setRangeText(data, field.selectionStart!, field.selectionEnd!, 'end');
  field.dispatchEvent(new InputEvent('input', { inputType: 'insertText', data, bubbles: true }));
}

/** Types text key by key, because a mask may read the keys differently from the whole text. */
export const typeKeys = (field: HTMLInputElement, text: string) => [...text].forEach((key) => insert(field, key));
