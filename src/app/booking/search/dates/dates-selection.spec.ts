/*
 * Renders DatesSelectionV3 with different inputs and checks the text a guest reads and the value a
 * press emits. Each case runs west and east of UTC, where a date read as UTC midnight could show
 * as the day before.
 */
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { DatesSelectionV3 } from './dates-selection-v3';

const dates = { departureDate: '2027-06-03', returnDate: '2027-06-10' };

it.each([
  ['the departure', dates, 'Depart Jun 03 Thursday', true],
  ['the return', { ...dates, isOutbound: false }, 'Return Jun 10 Thursday', false],
  ['no return yet', { departureDate: dates.departureDate, isOutbound: false }, 'Return Select Date', false],
  ['a message instead of a date', { ...dates, showMessage: true, message: 'No flights' }, 'No flights', true],
])('shows %s in every time zone, and opens its calendar', async (_, inputs, text, isOutbound) => {
  for (const zone of ['America/New_York', 'Asia/Tokyo']) {
    vi.stubEnv('TZ', zone);
    const opened = vi.fn<(isOutbound: boolean) => void>();
    // Inputs that a case leaves out aren't bound and keep their defaults, so isOutbound is true in
    // the first and last case.
    const fixture = TestBed.createComponent(DatesSelectionV3, {
      bindings: [...Object.entries(inputs).map(([name, value]) => inputBinding(name, () => value)), outputBinding('openCalendar', opened)],
    });
    await fixture.whenStable();
    const button = (fixture.nativeElement as HTMLElement).querySelector('button')!;
    // Tags become spaces, not nothing, or the label and the month would run together as
    // "DepartJun".
    expect(
      button.innerHTML
        .replace(/<[^>]*>|\s+/g, ' ')
        .replace(/ +/g, ' ')
        .trim(),
    ).toBe(text);
    button.click();
    expect(opened).toHaveBeenCalledExactlyOnceWith(isOutbound);
  }
});
