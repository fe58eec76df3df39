import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { tap } from '../../../testing/double-tap';
import { FieldLabel } from '../form-field/field-label';
import { FormField } from '../form-field/form-field';
import { Select } from './select';
import { SelectOption } from './select-option';
import { SelectSearch } from './select-search';

@Component({
  imports: [FieldLabel, FormField, ReactiveFormsModule, Select, SelectOption, SelectSearch],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-form-field>
      <label sharedLabel>Reason</label>
      <shared-select placeholder="Choose a reason" [formControl]="reason">
        @if (hasSearch()) {
          <shared-select-search sharedSelectHeader />
        }
        @for (text of reasons(); track text) {
          <shared-option [value]="text" [disabled]="text === 'Refund'" [pinned]="text === 'Baggage'">{{ text }}</shared-option>
        }
      </shared-select>
    </shared-form-field>
  `,
})
class Page {
  readonly reason = new FormControl('', Validators.required);
  readonly hasSearch = signal(false);
  readonly reasons = signal(['Refund', 'Booking', 'Bridge', 'Seats', 'Baggage']);
}

async function open(page: Partial<{ hasSearch: boolean; reason: string }> = {}) {
  const fixture = TestBed.createComponent(Page);
  const { reason, hasSearch } = fixture.componentInstance;
  reason.setValue(page.reason ?? '');
  hasSearch.set(page.hasSearch ?? false);
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  await fixture.whenStable();
  const trigger = element.querySelector<HTMLElement>('[role=combobox]')!;
  const shown = () => [...document.querySelectorAll<HTMLElement>('.kit-panel [role=option]')].filter((option) => !option.hidden);
  return {
    fixture,
    reason,
    trigger,
    element,
    /** The texts of the open list, with the highlighted one in brackets. */
    list: () => {
      const holder = hasSearch() ? document.querySelector('.kit-panel input') : trigger;
      const active = holder?.getAttribute('aria-activedescendant');
      return shown().map((option) => (option.id === active ? `[${option.textContent.trim()}]` : option.textContent.trim()));
    },
    async press(...keys: string[]) {
      for (const key of keys) {
        document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true }));
        await fixture.whenStable();
      }
    },
    async click(text: string) {
      shown()
        .find((option) => option.textContent.trim() === text)!
        .click();
      await fixture.whenStable();
    },
  };
}

it("shows the option for the form's value, and updates the form after a choice", async () => {
  const { reason, trigger, list, click } = await open({ reason: 'Seats' });
  expect(trigger.textContent.trim()).toBe('Seats');
  trigger.click();
  await vi.waitFor(() => expect(list()).toEqual(['Baggage', 'Refund', 'Booking', 'Bridge', '[Seats]', 'Baggage']));
  await click('Booking');
  expect(reason.value).toBe('Booking');
  expect(reason.touched, 'choosing is not leaving').toBe(false);
  expect(trigger.textContent.trim()).toBe('Booking');
  expect(document.activeElement).toBe(trigger);
  await vi.waitFor(() => expect(list()).toEqual([]));
});

it.each([
  { value: '', keys: ['ArrowDown'], active: 'Baggage', chosen: '', why: 'opens at the first option that can be chosen' },
  { value: 'Bridge', keys: [' '], active: 'Bridge', chosen: 'Bridge', why: 'opens at the chosen option, without choosing' },
  { value: 'Bridge', keys: [' ', 'ArrowUp', ' '], chosen: 'Booking', why: 'chooses with Space' },
  { value: '', keys: ['ArrowDown', 'ArrowUp', 'Enter'], chosen: 'Baggage', why: 'wraps around from the first option to the last' },
  { value: '', keys: ['ArrowDown', 'End', 'ArrowDown', 'ArrowDown', 'Tab'], chosen: 'Booking', why: 'skips disabled options' },
  { value: '', keys: ['b', 'r', ' '], chosen: 'Bridge', why: 'chooses with Space right after the letters' },
  { value: '', keys: ['b', 'r', 'Enter'], chosen: 'Bridge', why: 'finds an option by its first letters' },
  { value: 'Seats', keys: ['Enter', 'Home', 'Escape'], chosen: 'Seats', why: 'keeps the choice on Escape' },
])('$why: $keys', async ({ value, keys, active, chosen }) => {
  const { fixture, reason, trigger, list, press } = await open({ reason: value });
  trigger.focus();
  await press(...keys);
  if (active) await vi.waitFor(() => expect(list()).toContain(`[${active}]`));
  else expect(trigger.getAttribute('aria-expanded')).toBe('false');
  expect(reason.value).toBe(chosen);
  expect(document.activeElement).toBe(trigger);
  fixture.destroy();
  expect(document.querySelector('.kit-panel'), 'nothing stays when the page goes').toBeNull();
});

it('finds an option by several words, whose space chooses nothing', async () => {
  const { fixture, reason, trigger, press } = await open();
  fixture.componentInstance.reasons.set(['New address', 'New booking']);
  await fixture.whenStable();
  trigger.focus();
  await press(...'new b', 'Enter');
  expect(reason.value).toBe('New booking');
});

it('opens again for what is typed while the list still fades out', async () => {
  const { reason, trigger, list, press } = await open();
  trigger.focus();
  await press('ArrowDown', 'Enter', ...'sea');
  expect(list()).toContain('[Seats]');
  // The former fade would have ended by now.
  await new Promise((resolve) => setTimeout(resolve, 200));
  expect(list()).toContain('[Seats]');
  await press('Enter');
  expect(reason.value).toBe('Seats');
});

it('lists the search results, with a pinned option only once, and says if there are none', async () => {
  const { fixture, reason, trigger, list, press } = await open({ hasSearch: true });
  trigger.focus();
  await press('x');
  expect(trigger.getAttribute('aria-expanded'), 'letters are for the search box').toBe('false');
  await press('Enter');
  const box = await vi.waitFor(() => {
    expect(document.activeElement).toBeInstanceOf(HTMLInputElement);
    return document.activeElement as HTMLInputElement;
  });
  const search = async (term: string) => {
    box.value = term;
    box.dispatchEvent(new Event('input'));
    await fixture.whenStable();
  };
  await search('BA');
  expect(list()).toEqual(['[Baggage]']);
  await search('zz');
  expect(list()).toEqual([]);
  expect(document.querySelector('.kit-panel [role=status]')!.textContent).toBe('No results found');
  await search('b');
  expect(list()).toEqual(['[Baggage]', 'Booking', 'Bridge']);
  await press('ArrowDown', 'Enter');
  expect(reason.value).toBe('Booking');
  expect(document.activeElement).toBe(trigger);
});

it("closes on a press on the rest of its field, such as a phone's number, and leaves the focus there", async () => {
  const { fixture, element, trigger, list } = await open({ reason: 'Seats' });
  const number = document.createElement('input');
  element.querySelector('[data-input-row]')!.append(number);
  trigger.click();
  await vi.waitFor(() => expect(list()).toContain('[Seats]'));
  number.focus();
  number.click();
  await fixture.whenStable();
  expect(trigger.getAttribute('aria-expanded')).toBe('false');
  expect(document.activeElement).toBe(number);
});

it('highlights an option when the mouse moves onto it, but not when the list opens below a resting mouse', async () => {
  const { fixture, trigger, list } = await open({ reason: 'Seats' });
  trigger.click();
  await vi.waitFor(() => expect(list()).toContain('[Seats]'));
  const booking = [...document.querySelectorAll('.kit-panel [role=option]')].find(({ textContent }) => textContent.includes('Booking'))!;
  for (const [movementX, active] of [
    [0, '[Seats]'],
    [1, '[Booking]'],
  ] as const) {
    booking.dispatchEvent(new MouseEvent('mousemove', { bubbles: true, movementX, movementY: 0 }));
    await fixture.whenStable();
    expect(list()).toContain(active);
  }
});

it('keeps the focus on the field if Escape comes before the search box has the focus', async () => {
  const { trigger, list, press } = await open({ hasSearch: true });
  trigger.focus();
  await press(' ', 'Escape');
  await vi.waitFor(() => expect(list()).toEqual([]));
  expect(document.activeElement).toBe(trigger);
});

it('stays open on a double tap on its field, and lets an option be chosen at once', async () => {
  const { fixture, reason, trigger, list } = await open({ reason: 'Seats' });
  tap(trigger);
  await vi.waitFor(() => expect(list()).toContain('[Seats]'));
  tap(trigger);
  await fixture.whenStable();
  expect(trigger.getAttribute('aria-expanded')).toBe('true');
  tap([...document.querySelectorAll('.kit-panel [role=option]')].find(({ textContent }) => textContent.includes('Booking'))!);
  expect(reason.value).toBe('Booking');
});

it("doesn't leave its list over the next page, although a page that was left isn't drawn again", async () => {
  const { fixture, trigger, list } = await open({ reason: 'Seats' });
  trigger.click();
  await vi.waitFor(() => expect(list()).toContain('[Seats]'));
  fixture.componentRef.changeDetectorRef.detach();
  document.body.click();
  const pane = document.querySelector<HTMLElement>('.cdk-overlay-pane')!;
  expect(pane.style.pointerEvents, 'takes no taps while it fades out').toBe('none');
  await vi.waitFor(() => expect(document.querySelector('.kit-panel')).toBeNull());
});

it('shows the chosen option even if it arrives late', async () => {
  const { fixture, trigger } = await open({ reason: 'Lounge' });
  expect(trigger.textContent.trim()).toBe('Choose a reason');
  fixture.componentInstance.reasons.update((reasons) => [...reasons, 'Lounge']);
  await fixture.whenStable();
  expect(trigger.textContent.trim()).toBe('Lounge');
});

it('accepts options that arrive while the list is open, and still closes', async () => {
  const { fixture, trigger, list, click } = await open({ reason: 'Seats' });
  trigger.click();
  await vi.waitFor(() => expect(list()).toContain('[Seats]'));
  fixture.componentInstance.reasons.set(['Lounge', 'Seats']);
  await fixture.whenStable();
  expect(list()).toEqual(['Lounge', '[Seats]']);
  await click('Lounge');
  expect(trigger.textContent.trim()).toBe('Lounge');
  await vi.waitFor(() => expect(list()).toEqual([]));
});
