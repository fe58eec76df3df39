import type { Signal } from '@angular/core';
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { aBooking } from '../../../../testing/bookings';
import { aHotel } from '../../../../testing/hotels';
import type { CommittedTrip } from '../../../core/booking/committed-booking';
import { CommittedBooking } from '../../../core/booking/committed-booking';
import { ConfirmationErrorState } from '../../../core/model/hotels/hotel-search';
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
function buyRoom(answers: (boolean | 'fails')[], { isBookingError = false } = {}) {
  vi.useFakeTimers();
  let asked = 0;
  const hotel = aHotel({ propertyName: 'The Rising Tide', roomsAvailable: [{}, {}] });
  const itineraryId = signal<string | undefined>(undefined);
  const close = vi.fn();
  const open = vi.fn<(dialog: unknown, config: DialogSettings) => { close: () => void }>(() => ({ close }));
  const kept = { ...trip };
  TestBed.configureTestingModule({
    providers: [
      BookedStay,
      { provide: DialogService, useValue: { open } },
      { provide: CommittedBooking, useValue: { keepRoom: (room: unknown) => void (kept.room = structuredClone(room)) } },
      {
        provide: ExpediaService,
        useValue: {
          getSelectedHotelIfEnabled: () => hotel,
          bookerDetails: booker,
          isBookingError: signal(isBookingError),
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
  const stay = TestBed.inject(BookedStay);
  stay.takeOver();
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
  expect([stay.isPending(), stay.itineraryId()]).toEqual([false, 'itinerary']);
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
  expect([stay.isPending(), stay.isRefused()]).toEqual([true, false]);
  vi.advanceTimersByTime(60_000);
  expect(close).not.toHaveBeenCalled();

  // The state is the same after a reload.
  stay.restore(null);
  expect(stay.hotel()).toBeNull();
  stay.restore(kept);
  expect([stay.hotel()!.propertyName, stay.booker()!.email, stay.isPending()]).toEqual(['The Rising Tide', 'maya@tavro.example', true]);
  expect(stay.isRefused()).toBe(false);
});

it('asks once more after a reload, without a dialog, and removes the notice if the hotel has confirmed', () => {
  const answers = [false];
  const { stay, open, kept, count } = buyRoom(answers);
  vi.advanceTimersByTime(90_000);
  const reload = () => {
    const before = count();
    stay.restore(kept);
    stay.watch(booking);
    vi.advanceTimersByTime(60_000);
    return [count() - before, stay.isPending()];
  };
  expect(reload()).toEqual([1, true]);
  answers[0] = true;
  expect(reload()).toEqual([1, false]);
  stay.restore(kept);
  expect([stay.isPending(), open.mock.calls.length]).toEqual([false, 1]);
});

it('sends no request for a room that could not be booked, and opens no dialog for a confirmed one', () => {
  const refused = buyRoom([true], { isBookingError: true });
  expect([refused.count(), refused.stay.isPending(), refused.stay.isRefused()]).toEqual([0, true, true]);
  TestBed.resetTestingModule();
  const confirmed = buyRoom([true]);
  vi.advanceTimersByTime(100_000);
  expect([confirmed.count(), confirmed.open.mock.calls.length]).toEqual([1, 0]);
});

it('closes a dialog that the traveller could not close', () => {
  const { close } = buyRoom([false]);
  TestBed.resetTestingModule();
  expect(close).toHaveBeenCalledOnce();
});
