import type { Signal } from '@angular/core';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, Subject, throwError } from 'rxjs';
import { aBooking } from '../../../../testing/bookings';
import { aHotel } from '../../../../testing/hotels';
import type { CommittedTrip } from '../../../core/booking/committed-booking';
import { CommittedBooking } from '../../../core/booking/committed-booking';
import type { ExtraState, PurchasedRoom } from '../../../core/booking/purchase-record';
import { ConfirmationErrorState } from '../../../core/model/hotels/hotel-search';
import { StoreService } from '../../../core/state/store-service';
import { ExpediaService } from '../../../travel-commerce/hotels/expedia-service';
import { DialogService } from '../../../ui/modal/dialog-service';
import { BookedStay } from './booked-stay';

const trip: CommittedTrip = { recordLocator: 'K7QM2X', lastName: 'Kim', isInHand: true };
const booking = aBooking({ contacts: [{ value: { contactTypeCode: 'P', emailAddress: 'leo@tavro.example' } }] });
const booker = { customerNumber: '', given_name: 'Maya', family_name: 'Kim', email: 'maya@tavro.example', phone: '' };

interface DialogSettings {
  data: { email: string; state: Signal<ConfirmationErrorState> };
}

/** A room whose hotel gives these answers, one per request. The last one repeats. */
function buyRoom(answers: (boolean | 'fails')[], state: ExtraState = 'ordered', isSignedIn = true) {
  vi.useFakeTimers();
  let asked = 0;
  const hotel = aHotel({ propertyName: 'The Rising Tide' }).getValuesForStorage();
  const itineraryId = signal<string | undefined>(undefined);
  const close = vi.fn();
  const open = vi.fn<(dialog: unknown, config: DialogSettings) => { close: () => void }>(() => ({ close }));
  const kept: CommittedTrip = { ...trip, purchase: { room: { state, price: 196, stay: { hotel, booker } } } };
  TestBed.configureTestingModule({
    providers: [
      BookedStay,
      { provide: DialogService, useValue: { open } },
      { provide: CommittedBooking, useValue: { keepRoom: (room: PurchasedRoom) => void (kept.purchase = { room }) } },
      {
        provide: ExpediaService,
        useValue: {
          itineraryId,
          propertyConfirmationNumber: signal(undefined),
          checkBookingConfirmed: () => {
            const answer = answers[Math.min(asked++, answers.length - 1)]!;
            if (answer === 'fails') return throwError(() => new Error('503'));
            itineraryId.set('itinerary');
            return of(answer);
          },
        },
      },
    ],
  });
  TestBed.inject(StoreService).authenticatedSubject.next(isSignedIn);
  const stay = TestBed.inject(BookedStay);
  stay.show(kept);
  stay.watch(booking);
  // The trip was loaded again.
  stay.watch({ ...booking });
  return { stay, open, close, kept, state: () => open.mock.calls[0]?.[1].data.state(), count: () => asked };
}

it('keeps asking until the hotel confirms, then closes the dialog shortly after', () => {
  const { stay, open, close, state } = buyRoom([false, 'fails', false, true]);
  expect(open.mock.calls[0]![1].data.email).toBe('leo@tavro.example');
  vi.advanceTimersByTime(14_999);
  expect(state()).toBe(ConfirmationErrorState.Polling);
  vi.advanceTimersByTime(1);
  expect(state()).toBe(ConfirmationErrorState.Success);
  expect([stay.isPending(), stay.itineraryId(), stay.paid()]).toEqual([false, 'itinerary', 196]);
  vi.advanceTimersByTime(4999);
  expect(close).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(close).toHaveBeenCalledOnce();
});

it.each([['fails' as const], [false]])('reports after 90 seconds that the room is pending when each answer is "%s"', (answer) => {
  const { stay, close, state, kept } = buyRoom([answer]);
  vi.advanceTimersByTime(89_999);
  expect(state()).toBe(ConfirmationErrorState.Polling);
  vi.advanceTimersByTime(1);
  expect(state()).toBe(ConfirmationErrorState.Failed);
  expect([stay.isPending(), stay.isRefused(), stay.paid()]).toEqual([true, false, 0]);
  vi.advanceTimersByTime(60_000);
  expect(close).not.toHaveBeenCalled();

  // The state is the same after a reload.
  stay.show(null);
  expect(stay.hotel()).toBeNull();
  stay.show(kept);
  expect([stay.hotel()!.propertyName, stay.booker()!.email, stay.isPending()]).toEqual(['The Rising Tide', 'maya@tavro.example', true]);
  expect(stay.isRefused()).toBe(false);
});

it('asks once more after a reload, without a dialog, and removes the notice if the hotel has confirmed', () => {
  const answers = [false];
  const { stay, open, kept, count } = buyRoom(answers);
  vi.advanceTimersByTime(90_000);
  const reload = () => {
    const before = count();
    stay.show(kept);
    stay.watch(booking);
    vi.advanceTimersByTime(60_000);
    return [count() - before, stay.isPending()];
  };
  expect(reload()).toEqual([1, true]);
  answers[0] = true;
  expect(reload()).toEqual([1, false]);
  stay.show(kept);
  expect([stay.isPending(), open.mock.calls.length]).toEqual([false, 1]);
});

it.each<[string, ExtraState, boolean, { isShown: boolean; isPending: boolean; paid: number }]>([
  ['shows no room that was only chosen', 'chosen', true, { isShown: false, isPending: false, paid: 0 }],
  ['says that a room was refused', 'refused', true, { isShown: true, isPending: true, paid: 0 }],
  ['shows the bought room to a traveller who has logged out', 'bought', false, { isShown: true, isPending: false, paid: 196 }],
  ['calls a room pending when nobody may ask the hotel', 'ordered', false, { isShown: true, isPending: true, paid: 0 }],
])('%s, and sends no request', (_, state, isSignedIn, expected) => {
  const { stay, count } = buyRoom([true], state, isSignedIn);
  expect({ isShown: !!stay.hotel(), isPending: stay.isPending(), paid: stay.paid() }).toEqual(expected);
  expect(count()).toBe(0);
});

it('opens no dialog for a room that the hotel has confirmed', () => {
  const confirmed = buyRoom([true]);
  vi.advanceTimersByTime(100_000);
  expect([confirmed.count(), confirmed.open.mock.calls.length]).toEqual([1, 0]);
});

it('opens no dialog on another page, and asks again when the traveller is back', () => {
  const { stay, open } = buyRoom([true]);
  const confirmed = new Subject<boolean>();
  vi.spyOn(TestBed.inject(ExpediaService), 'checkBookingConfirmed').mockReturnValue(confirmed);
  stay.stopWatching();
  stay.watch(booking);
  stay.stopWatching();
  confirmed.next(false);
  expect(open).not.toHaveBeenCalled();
  stay.watch(booking);
  confirmed.next(false);
  expect(open).toHaveBeenCalledOnce();
});

it('closes a dialog that the traveller could not close', () => {
  const { close } = buyRoom([false]);
  TestBed.resetTestingModule();
  expect(close).toHaveBeenCalledOnce();
});
