import type { ComponentFixture } from '@angular/core/testing';
import { chooseOption } from './choose-option';

/** Types, ticks and presses in a component as a traveller does. Fields and buttons are found by their labels. */
export function fillIn(
  fixture: Pick<ComponentFixture<unknown>, 'whenStable'> & { nativeElement?: unknown },
  root = fixture.nativeElement as HTMLElement,
) {
  const labelled = (text: string) => {
    const label = [...root.querySelectorAll('label')].find((each) => each.textContent.replaceAll(/\s+/g, ' ').trim().startsWith(text));
    const control = label?.control ?? label?.querySelector('input');
    if (!control) throw new Error(`No field "${text}" in: ${root.textContent}`);
    return control as HTMLInputElement;
  };
  const type = async (label: string, text: string) => {
    const field = labelled(label);
    field.value = text;
    field.dispatchEvent(new Event('input'));
    field.dispatchEvent(new Event('blur'));
    await fixture.whenStable();
  };
  const tick = async (label: string) => {
    labelled(label).click();
    await fixture.whenStable();
  };
  const button = (text: string) => {
    const found = [...root.querySelectorAll('button')].find(
      (each) => each.textContent.replaceAll(/\s+/g, ' ').trim() === text || each.getAttribute('aria-label') === text,
    );
    if (!found) throw new Error(`No button "${text}" in: ${root.textContent}`);
    return found;
  };
  const press = async (text: string) => {
    button(text).click();
    await fixture.whenStable();
  };
  const choose = (label: string, option: string) => chooseOption(fixture, labelled(label), option);
  return { labelled, type, tick, button, press, choose };
}
