import type { Locator, Page } from '@playwright/test';
import { expect } from './airline';
import { rest } from './axe';

/** Uses the app by keyboard alone, and collects in `faults` whatever would make a traveller lose track of the focus. */
export class ByKeyboard {
  readonly faults: string[] = [];

  constructor(private readonly page: Page) {}

  /** Presses Tab until this element has the focus. */
  async reach(target: Locator, within = 30) {
    await expect(target).toBeVisible();
    await expect(target).toBeEnabled();
    const passed: string[] = [];
    // A page or a dialog may have taken the focus since the last step.
    await this.page.evaluate(lookAtFocus, false);
    for (let presses = 0; presses <= within; presses++) {
      if (await hasFocus(target)) return;
      await this.page.keyboard.press('Tab');
      const { name, faults } = await this.page.evaluate(lookAtFocus, true);
      passed.push(name);
      this.faults.push(...faults);
    }
    throw new Error(`The keyboard doesn't get to ${String(target)}, but to: ${passed.join(', ')}`);
  }

  async press(target: Locator, key = 'Enter', within?: number) {
    await this.reach(target, within);
    await this.page.keyboard.press(key);
  }

  async type(target: Locator, text: string, within?: number) {
    await this.reach(target, within);
    await this.page.keyboard.type(text);
  }

  /** Waits until a dialog has taken the focus and slid in. */
  async meetDialog(name?: string | RegExp) {
    const dialog = this.page.getByRole('dialog', { name }).last();
    await expect.poll(() => hasFocus(dialog)).toBe(true);
    await rest(this.page);
  }

  /** Waits until a new page has moved the focus to its title and slid in. */
  async arriveAt(title: string | RegExp) {
    await expect(this.page.getByRole('heading', { name: title, level: 1 }).filter({ visible: true })).toBeFocused();
    await rest(this.page);
  }
}

/** In Ionic's dialogs the target is a frame inside the shadow root of the element that has the focus. */
const hasFocus = (target: Locator) =>
  target.evaluate((element) =>
    [element, (element.getRootNode() as ShadowRoot).host].some((each) => each?.contains(document.activeElement)),
  );

interface Seen {
  element: Element;
  marked: string;
}

/** Runs in the page after each step, and checks that the focus is visible and follows the reading order. */
async function lookAtFocus(isStep: boolean) {
  const nameOf = (element: Element) => {
    const root = element.getRootNode();
    const said = element.getAttribute('aria-label') || (element as HTMLInputElement).labels?.[0]?.textContent || element.textContent;
    const text = said.trim() || (root instanceof ShadowRoot ? root.host.textContent.trim() : '');
    return `"${text.replace(/\s+/g, ' ').slice(0, 50)}" (${element.tagName.toLowerCase()})`;
  };
  const parentOf = (element: Element) => element.parentElement ?? (element.getRootNode() as ShadowRoot).host;
  /** Returns the styles that can mark the focus, of the element and its ancestors. */
  const drawn = (element: Element) => {
    const styles: string[] = [];
    for (let each: Element | null = element; each && styles.length < 21; each = parentOf(each))
      for (const part of ['', '::before', '::after']) {
        const { boxShadow, outline, borderColor, backgroundColor } = getComputedStyle(each, part);
        styles.push([boxShadow, outline, borderColor, backgroundColor].join());
      }
    return styles.join('|');
  };

  // Colour transitions start in the first frame, and count as running from the second on.
  await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(resolve))));
  const changes = document.getAnimations().filter((each) => each instanceof CSSTransition && each.playState === 'running');
  await Promise.allSettled(changes.map(({ finished }) => finished));
  const store = window as unknown as { seenFocus?: Seen };
  const before = store.seenFocus;
  let element = document.activeElement ?? document.body;
  while (element.shadowRoot?.activeElement) element = element.shadowRoot.activeElement;
  const name = nameOf(element);
  const faults: string[] = [];
  if (element === document.body) {
    store.seenFocus = undefined;
    return { name: 'nothing', faults };
  }

  const box = element.getBoundingClientRect();
  const hit = document.elementFromPoint(box.x + box.width / 2, box.y + Math.min(box.height / 2, 40));
  const root = element.getRootNode();
  const shown = root instanceof ShadowRoot ? root.host : element;
  const labels = [...((element as HTMLInputElement).labels ?? [])];
  if (!hit || ![shown, ...labels].some((each) => each.contains(hit) || hit.contains(each)))
    faults.push(`${name} has the focus, but can't be seen behind ${hit ? nameOf(hit) : 'the edge'}`);

  if (before?.element.isConnected && before.element !== element) {
    // Titles and dialogs get the focus only so that screen readers announce them.
    if (before.element.getAttribute('tabindex') !== '-1' && drawn(before.element) === before.marked)
      faults.push(`${nameOf(before.element)} doesn't show that it has the focus`);
    const last = before.element.getBoundingClientRect();
    const follows = before.element.compareDocumentPosition(element) & Node.DOCUMENT_POSITION_FOLLOWING;
    if (isStep && follows && last.height && box.bottom <= last.top && box.left < last.right && box.right > last.left)
      faults.push(`${name} comes after ${nameOf(before.element)}, but stands above it`);
  }
  store.seenFocus = { element, marked: drawn(element) };
  return { name, faults };
}
