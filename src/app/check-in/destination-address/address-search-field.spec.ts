/*
 * Drives the address field through its real input box, with a fake search service and fake timers.
 * A shared start function renders the field and returns helpers that type, press keys, clear and
 * read the visible rows, so that the tests can step exactly over the typing pause. They cover when
 * a search starts, how keys move through the list, late answers, the notice for no matches, and a
 * repeated search after clearing.
 */
import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl } from '@angular/forms';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import { of, Subject } from 'rxjs';
import { AddressSearchField } from './address-search-field';
import type { AddressSuggestion } from './address-search-service';
import { AddressSearchService } from './address-search-service';

const place = (name: string): AddressSuggestion => ({
  label: name,
  name,
  addressOne: `${name} Street`,
  city: 'Cancun',
  postalCode: '77500',
  provinceState: '',
  country: 'Mexico',
});

async function start(search = vi.fn<AddressSearchService['search']>(() => of([place('Coral'), place('Playa')]))) {
  vi.useFakeTimers();
  TestBed.configureTestingModule({
    providers: [provideIonicAngular({ animated: false }), provideRouter([]), { provide: AddressSearchService, useValue: { search } }],
  });
  const [control, country] = [new FormControl('', { nonNullable: true }), signal('MX')];
  const [chosen, erased] = [vi.fn(), vi.fn()];
  const fixture = TestBed.createComponent(AddressSearchField, {
    bindings: [
      inputBinding('control', () => control),
      inputBinding('countryCode', country),
      outputBinding('chosen', chosen),
      outputBinding('erased', erased),
    ],
  });
  // The field compares its box with document.activeElement, and an element can take the focus only
  // when it is part of the document.
  const element = document.body.appendChild(fixture.nativeElement as HTMLElement);
  const wait = (millis: number) => vi.advanceTimersByTimeAsync(millis);
  await wait(20);
  const box = element.querySelector('input')!;
  // The default pause of 320 ms is just longer than the field's 300 ms, so the search has started
  // when the helper returns.
  const type = async (text: string, pause = 320) => {
    box.focus();
    box.value = text;
    box.dispatchEvent(new Event('input'));
    await wait(pause);
  };
  const press = async (key: string) => {
    // Without cancelable, preventDefault would have no effect and the helper would return false
    // for handled keys too.
    const event = new KeyboardEvent('keydown', { key, cancelable: true });
    box.dispatchEvent(event);
    await wait(20);
    return event.defaultPrevented;
  };
  // Marks the active row with "> ", so one comparison covers both the text and the selection.
  const rows = () =>
    [...element.querySelectorAll('[role=option]')].map((row) => (row.ariaSelected === 'true' ? '> ' : '') + row.textContent.trim());
  const clear = async () => {
    element.querySelector<HTMLElement>('[aria-label="Clear destination address"]')!.click();
    await wait(20);
  };
  return { search, control, country, chosen, erased, box, type, press, rows, wait, clear, status: element.querySelector('[role=status]')! };
}

afterEach(() => document.body.replaceChildren());

it('searches after a pause and from the third letter on, and at once when the country changes', async () => {
  const { search, type, country, wait, rows } = await start();
  // Two letters pass the pause but are too short to be sent. The third is checked 1 ms before its
  // pause ends, and again at 300 ms.
  await type('co');
  await type('cor', 299);
  expect(search).not.toHaveBeenCalled();
  await wait(1);
  expect(search.mock.calls).toEqual([['cor', 'MX']]);
  // The same text and country again cause no request. Only the new country adds the second call,
  // without a typing pause.
  await type('cor');
  country.set('US');
  await wait(1);
  expect(search.mock.calls).toEqual([
    ['cor', 'MX'],
    ['cor', 'US'],
  ]);
  expect(rows()).toEqual(['CoralCoral Street, Cancun, 77500 · Mexico', 'PlayaPlaya Street, Cancun, 77500 · Mexico']);
});

it('can be used with the keyboard', async () => {
  const { type, press, rows, chosen, control, search, wait } = await start();
  await type('cor');
  // No row is active yet, so Enter only closes the list.
  expect(await press('Enter'), 'saves nothing while the city still belongs to the old street').toBe(true);
  // The first arrow reopens the list at row 0, and the second can't go above it. Of the three that
  // follow, the first reaches row 1 and the others stay there, because it is the last.
  await press('ArrowDown');
  await press('ArrowUp');
  for (const key of ['ArrowDown', 'ArrowDown', 'ArrowDown']) await press(key);
  expect(rows()[1]).toMatch(/^> Playa/);
  expect(await press('Escape')).toBe(true);
  expect(rows()).toEqual([]);
  expect(await press('Escape')).toBe(false);
  await press('ArrowDown');
  expect(rows()[0]).toMatch(/^> Coral/);
  await press('Enter');
  expect([control.value, chosen.mock.calls.length, rows()]).toEqual(['Coral Street', 1, []]);
  // Well past the typing pause: a search set off by the chosen street would have shown up by now.
  await wait(1000);
  expect(search).toHaveBeenCalledTimes(1);
});

it('ignores an answer that comes too late', async () => {
  const answers: Subject<AddressSuggestion[]>[] = [];
  // push returns the new length, so length - 1 is the index of the Subject just added. Each search
  // gets one that the test answers by hand.
  const { type, rows } = await start(vi.fn(() => answers[answers.push(new Subject()) - 1]!));
  await type('cor');
  await type('pla');
  answers[0]!.next([place('Coral')]);
  answers[1]!.next([]);
  // The text is unchanged, so no third search may start. Its Subject would remain unanswered, and
  // the field would still be searching and show no row.
  await type('pla');
  expect(rows()).toEqual(['No matches — your entry will be saved as typed']);
});

it('tells screen readers that nothing matches, in a region that is there before its text', async () => {
  const { type, status } = await start(vi.fn(() => of([])));
  expect(status.textContent).toBe('');
  await type('cor');
  expect(status.textContent).toBe('No matches — your entry will be saved as typed');
  expect(status.isConnected).toBe(true);
});

it('searches for the same text again after it was cleared', async () => {
  const { type, clear, erased, search, rows, box } = await start();
  await type('cor');
  await clear();
  expect([box.value, rows()]).toEqual(['', []]);
  await type('cor');
  // Clearing also forgets the last search. Otherwise the second "cor" would count as a repeat and
  // the list would stay empty.
  expect(search).toHaveBeenCalledTimes(2);
  expect(rows()).toHaveLength(2);
  await type('', 0);
  // Once, and not twice: the cross reports cleared, while only deleting the text by hand reports
  // erased.
  expect(erased).toHaveBeenCalledTimes(1);
});
