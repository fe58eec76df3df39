import { FormControl, FormGroup } from '@angular/forms';
import type { Booking } from '../booking/booking';
import { PAXTypes } from '../booking/booking-codes';
import { CustomValidators } from '../forms/custom-validators';
import { getPaxTypes, isAdult, isChild, isInfant, noAdultsOver18, underEighteen } from './age';

const judge = (birthdate: unknown, rule: ReturnType<typeof CustomValidators.validAge>) => {
  const errors = rule(new FormControl(birthdate));
  return errors && Object.keys(errors)[0];
};

describe.each(['America/New_York', 'Asia/Tokyo'])('in %s', (zone) => {
  beforeEach(() => vi.stubEnv('TZ', zone));

  it.each([
    ['06/15/2013', 'adult'],
    ['06/16/2013', 'child'],
    ['06/15/2024', 'child'],
    ['06/16/2024', 'infant'],
    ['06/15/2026', 'infant'],
    ['06/16/2026', ''],
    ['06/15/1876', 'adult'],
    ['06/14/1876', ''],
    ['2013-06-15', 'adult'],
    ['2013-06-16T00:00:00Z', 'child'],
  ])('classifies a guest born on %s as: %s', (born, expected) => {
    const day = '2026-06-15T23:45:00';
    const ages = { adult: isAdult(born, day), child: isChild(born, day), infant: isInfant(born, day) };
    expect(Object.entries(ages).flatMap(([age, holds]) => (holds ? [age] : []))).toEqual(expected ? [expected] : []);
    expect(judge(born, CustomValidators.validAge(day))).toBe(expected ? null : 'notValidAge');
  });

  it('counts birthdays up to February 28 on a February 29', () => {
    expect([isAdult('02/28/2015', '02/29/2028'), isAdult('03/01/2015', '02/29/2028')]).toEqual([true, false]);
  });

  it('counts a guest as 18 from the birthday on', () => {
    expect([underEighteen('06/15/2008', '2026-06-15'), underEighteen('06/16/2008', '2026-06-15')]).toEqual([false, true]);
  });

  it("compares a birthday with a limit in the device's local time", () => {
    const bound = new Date(1900, 0, 1);
    expect([judge('01/01/1900', CustomValidators.minDate(bound)), judge('12/31/1899', CustomValidators.minDate(bound))]).toEqual([
      null,
      'minDate',
    ]);
    expect(judge('01/02/1900', CustomValidators.maxDate(bound))).toBe('maxDate');
  });

  it('allows a car rental on the 25th birthday, even late in the evening', () => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 5, 15, 23, 30) });
    expect([judge('06/15/2001', CustomValidators.minimum25Years), judge('06/16/2001', CustomValidators.minimum25Years)]).toEqual([
      null,
      'minimum25YearsInvalid',
    ]);
  });
});

it('throws without a date, except in a form', () => {
  expect(() => isAdult('', '2026-06-15')).toThrow('Age could not be validated with parameters {birthdate: , latestFlightDate: 2026-06-15');
  expect(['', 'soon', '02/30/2020'].map((born) => judge(born, CustomValidators.adultAge('2026-06-15')))).toEqual([null, null, null]);
});

it('books a 30-year-old as either type of adult', () => {
  expect(getPaxTypes('1996-01-01', '2026-06-15')).toEqual([PAXTypes.ADT, PAXTypes.ADC]);
});

it.each([
  ['turns 2 during the trip', PAXTypes.CHD, '06/18/2024', false, null],
  ['is under 2 for the whole trip', PAXTypes.CHD, '06/18/2025', false, null],
  ['is 13', PAXTypes.CHD, '06/15/2013', false, 'notInfantOrChildAge'],
  ['is under 2 where only children are allowed', PAXTypes.CHD, '06/18/2024', true, 'childAge'],
  ['is 12 and booked as an adult', PAXTypes.ADC, '06/16/2013', false, 'adultAge'],
])('validates the age of a guest who %s', (_, type, born, childOnly, error) => {
  expect(judge(born, CustomValidators.dateOfBirth(type, childOnly, '2026-06-15T08:00:00', '2026-06-20T08:00:00'))).toBe(error);
  // A lap infant must still be under 2 at the end of the trip.
  expect(judge('06/18/2024', CustomValidators.infantAge('2026-06-20T08:00:00'))).toBe('infantAge');
});

it('knows whether a guest on a new journey is at least 18', () => {
  const newJourney = { designator: { departure: '2026-06-15T08:00:00' } } as Booking['journeys'][number];
  const guests = (...births: (string | undefined)[]) =>
    births.map((dateOfBirth) => ({ value: { passengerKey: '', info: { dateOfBirth } } }));
  expect(noAdultsOver18({ newJourney, passengers: guests('2008-06-15', undefined) })).toBe(false);
  expect(noAdultsOver18({ newJourney, passengers: guests('2008-06-16', undefined) })).toBe(true);
});

describe('guests under 18 on their own', () => {
  const guest = (born: string) =>
    new FormGroup({ dateOfBirth: new FormControl(born), passengerInfo: new FormGroup({ dateOfBirth: new FormControl(born) }) });
  const trip = (stops: number, international: boolean) => ({ journeys: [{ stops, segments: [{ international }] }] }) as unknown as Booking;

  function pageForm(booking: Booking, ...births: string[]) {
    const form = new FormGroup<Record<string, FormGroup>>({ contactForm: new FormGroup({}) });
    births.forEach((born, i) => form.addControl(`passenger${i}`, guest(born)));
    const rule = CustomValidators.noUnaccompaniedMinors('2026-06-15T08:00:00', form, booking);
    const guests = births.map((_, i) => form.get(`passenger${i}`) as ReturnType<typeof guest>);
    guests.forEach((each) => {
      each.addValidators(rule);
      each.controls.dateOfBirth.addValidators(rule);
      each.controls.dateOfBirth.updateValueAndValidity();
    });
    return { form, guests, rule };
  }

  it.each([
    ['non-stop within the country', trip(0, false), true],
    ['with a stop', trip(1, false), false],
    ['abroad', trip(0, true), false],
  ])('may fly %s: %s', (_, booking, isValid) => {
    const { form, guests } = pageForm(booking, '06/15/2011', '06/15/2011');
    expect(form.valid).toBe(isValid);
    expect(guests.map((each) => [each.controls.dateOfBirth.valid, each.controls.passengerInfo.valid])).toEqual([
      [isValid, isValid],
      [isValid, isValid],
    ]);
  });

  it('lose the error as soon as one guest is 18', () => {
    const { form, guests } = pageForm(trip(1, false), '06/15/2011', '06/16/2008');
    expect(form.valid).toBe(false);
    guests[1]!.controls.dateOfBirth.setValue('06/15/2008');
    expect(form.valid).toBe(true);
    expect(guests[0]!.controls.dateOfBirth.errors).toBeNull();
  });

  it('are assumed if there are no guests', () => {
    expect(pageForm(trip(1, false)).rule(new FormControl())).toEqual({ unaccompaniedMinor: true });
  });
});
