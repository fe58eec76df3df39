import type { Type } from '@angular/core';
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DatesSelectionV2 } from './dates-selection-v2';
import { DatesSelectionV3 } from './dates-selection-v3';

async function show(type: Type<unknown>, inputs: Record<string, unknown>, opened: boolean[] = []) {
  const bindings = Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value));
  const output = type === DatesSelectionV3 ? [outputBinding<boolean>('openCalendar', (isOutbound) => opened.push(isOutbound))] : [];
  const fixture = TestBed.createComponent(type, { bindings: [...bindings, ...output] });
  await fixture.whenStable();
  const root = fixture.nativeElement as HTMLElement;
  return {
    root,
    text: root.innerHTML
      .replace(/<[^>]*>|\s+/g, ' ')
      .replace(/ +/g, ' ')
      .trim(),
  };
}

const dates = { departureDate: '2027-06-03', returnDate: '2027-06-10' };

it.each([
  ['both dates', dates, 'Depart Jun 03 Thursday Return Jun 10 Thursday'],
  ['one way', { ...dates, roundTrip: false }, 'Depart Jun 03 Thursday'],
  ['no return yet', { departureDate: dates.departureDate }, 'Depart Jun 03 Thursday Return Select Date'],
  ['a message in place of dates', { ...dates, showMessage: true, message: 'No flights' }, 'No flights'],
])('shows %s', async (_, inputs, text) => {
  for (const zone of ['America/New_York', 'Asia/Tokyo']) {
    vi.stubEnv('TZ', zone);
    expect((await show(DatesSelectionV2, inputs)).text).toBe(text);
  }
});

it('asks for the calendar of its own direction', async () => {
  const opened: boolean[] = [];
  const there = await show(DatesSelectionV3, dates, opened);
  const back = await show(DatesSelectionV3, { ...dates, isOutbound: false }, opened);
  expect([there.text, back.text]).toEqual(['Depart Jun 03 Thursday', 'Return Jun 10 Thursday']);
  for (const { root } of [there, back]) root.querySelector('button')!.click();
  expect(opened).toEqual([true, false]);
});
