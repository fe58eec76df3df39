import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { aboard, aBooking, aJourney, aLeg, aSegment } from '../../../../../testing/bookings';
import { aLoadedTrip } from '../../../../../testing/loaded-trip';
import { TestFlags } from '../../../../../testing/test-flags';
import { LiftStatus } from '../../../../core/model/wire-enums';
import { NotificationService } from '../../../../platform/notifications/notification-service';
import { ManageTripService } from '../../manage-trip-service';
import { AddInfantModal } from './add-infant-modal';
import type { InfantOutcome } from './infant-changes';
import { InfantChanges } from './infant-changes';

const { CheckedIn, Default } = LiftStatus;

const flightOn = (day: string, ...guests: LiftStatus[]) =>
  aJourney({
    segments: [
      aSegment({
        legs: [aLeg({ designator: { departure: `${day}T10:00:00` } })],
        passengerSegment: aboard(...guests.map((liftStatus) => ({ liftStatus }))),
      }),
    ],
  });

/** Opens the dialog for a guest who flies on June 10 and 20 with Mia as a lap infant. */
async function open(outcome: InfantOutcome = 'saved', checkIns: LiftStatus[][] = [[], []]) {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-06-01T12:00:00') });
  const saveInfantChanges = vi.fn(() => of(outcome));
  const close = vi.fn();
  const changeSeat = vi.fn();
  const showNotification = vi.fn(() => Promise.resolve());
  const infant = { name: { first: 'Mia', last: 'Kim' }, gender: 'Female', dateOfBirth: '2025-02-03' };
  const booking = aBooking({
    journeys: [flightOn('2026-06-10', ...checkIns[0]!), flightOn('2026-06-20', ...checkIns[1]!)],
    guests: [{ infant }],
  });
  const passenger = booking.passengers[0]!.value;
  TestBed.configureTestingModule({
    providers: [
      new TestFlags().provider,
      { provide: DialogRef, useValue: { close, config: {} } },
      { provide: DIALOG_DATA, useValue: { title: '', subTitle: '', ctaText: 'Save Changes', passenger } },
      { provide: ManageTripService, useValue: { trip: signal(aLoadedTrip({ booking })) } },
      { provide: InfantChanges, useValue: { saveInfantChanges, changeSeat } },
      { provide: NotificationService, useValue: { showNotification } },
    ],
  });
  const fixture = TestBed.createComponent(AddInfantModal);
  const page = fixture.nativeElement as HTMLElement;
  document.body.append(page);
  await fixture.whenStable();
  const save = async (birthday: string) => {
    const input = page.querySelector<HTMLInputElement>('[placeholder="MM/DD/YYYY"]')!;
    input.value = birthday;
    input.dispatchEvent(new Event('input'));
    page.querySelector('form')!.requestSubmit();
    await fixture.whenStable();
  };
  return { page, save, saveInfantChanges, changeSeat, close, showNotification };
}

it.each([
  ['turns two between the flights', '06/15/2024', 'Must be under 2 years old for the duration of the trip. This child needs a seat.'],
  [
    'turns two on the day of the last one',
    '06/20/2024',
    'Must be under 2 years old for the duration of the trip. This child needs a seat.',
  ],
  ['is yet to be born', '06/02/2026', 'Invalid date'],
  ['turns two the day after', '06/21/2024', null],
  ['is born today', '06/01/2026', null],
])('checks the age of an infant who %s for the whole trip', async (_, birthday, mistake) => {
  const { page, save, saveInfantChanges } = await open();
  await save(birthday);
  const details = { passengerKey: 'guest 0', name: { first: 'Mia', last: 'Kim' }, gender: 'Female', dateOfBirth: birthday };
  if (mistake) expect(page.textContent).toContain(mistake);
  else
    expect(saveInfantChanges).toHaveBeenCalledExactlyOnceWith(
      { addRequests: [], modifyRequests: [details], removeRequests: [] },
      expect.anything(),
    );
  if (mistake) expect(saveInfantChanges).not.toHaveBeenCalled();
});

it.each<[InfantOutcome, boolean, string]>([
  ['saved', true, 'Infant changes saved'],
  ['summary', true, ''],
  ['refused', false, ''],
])('closes the dialog or keeps it open after a change with the outcome "%s"', async (outcome, isClosed, text) => {
  const { save, close, showNotification } = await open(outcome);
  await save('02/03/2025');
  expect(close).toHaveBeenCalledTimes(isClosed ? 1 : 0);
  expect(showNotification.mock.calls.flat()[0] ?? '').toBe(text);
});

it('reports that a flight has no room for an infant, and keeps the typed values', async () => {
  const { page, save, close } = await open('full');
  await save('02/04/2025');
  expect(page.textContent).toContain('Lap Infant Capacity Reached');
  expect(page.querySelector<HTMLInputElement>('[placeholder="MM/DD/YYYY"]')).toMatchObject({ value: '02/04/2025', disabled: false });
  expect(close).not.toHaveBeenCalled();
});

it('leads a guest in an exit row to another seat', async () => {
  const { page, save, close, changeSeat } = await open('exitRow');
  await save('02/04/2025');
  expect(page.textContent).toContain("Guests traveling with infants can't sit in exit rows.");
  expect(close).not.toHaveBeenCalled();
  [...page.querySelectorAll('button')].find(({ textContent }) => textContent.includes('Change Seat'))!.click();
  expect([close.mock.calls.length, changeSeat.mock.calls.length]).toEqual([1, 1]);
});

it.each([
  [
    'one of two guests is checked in for one flight',
    [
      [Default, CheckedIn],
      [Default, Default],
    ],
    true,
  ],
  [
    'nobody is checked in',
    [
      [Default, Default],
      [Default, Default],
    ],
    false,
  ],
])('says whether a new check-in is needed when %s', async (_, checkIns, isAnnounced) => {
  const { page } = await open('saved', checkIns);
  expect(page.textContent.includes('Recheck-In Required')).toBe(isAnnounced);
});
