import type { Provider } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom, of } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { aCard } from '../../../testing/hotels';
import { nameGuests } from '../../../testing/name-guests';
import { sellTrip } from '../../../testing/sell-trip';
import { TestFlags } from '../../../testing/test-flags';
import { BookingDataService } from '../../core/booking/booking-data-service';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import type { PaymentMeans } from '../purchase/payment-means';
import { PaymentService } from '../purchase/payment-service';
import type { Outcome, PayRoad } from './pay-road';
import { PaymentSubmission } from './payment-submission';

/** A new trip for two on the payment page. A commit is waited for with `patience`, in milliseconds. */
async function start({ lastName = 'Kline', patience = 3000, providers = [] as Provider[] } = {}) {
  const airline = new TestAirline();
  airline.environment.kvqConfig.bookingCommitPollSettings = {
    maxPollDurationMilliseconds: patience,
    startPollDelayMilliseconds: 0,
    pollIntervalMilliseconds: 20,
  };
  const pushTag = vi.fn();
  const told: string[] = [];
  const showSticky = (words: string) => Promise.resolve({ toastId: told.push(words) });
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      new TestFlags({ [FeatureFlag.HotelsMain]: true }).provider,
      { provide: GoogleAnalyticsService, useValue: { pushTag } },
      { provide: NotificationService, useValue: { showSticky, showNotification: showSticky, dismiss: () => undefined } },
      providers,
    ],
  });
  // The shell shows these with the catalogue's text.
  TestBed.inject(ErrorService).error$.subscribe(({ message }) => told.push(message));
  const store = TestBed.inject(StoreService);
  await sellTrip();
  await nameGuests(lastName);
  const payments = TestBed.inject(PaymentService);
  await firstValueFrom(payments.initialize());
  const submission = TestBed.inject(PaymentSubmission);
  const outcomes: Outcome[] = [];
  submission.outcome$.subscribe((outcome) => outcomes.push(outcome));

  const cardRoad = (number?: string, means: Partial<PaymentMeans> = {}) => {
    const road = {
      showMissing: () => false,
      authorise: () => of({ by: 'card', info: aCard(number), save: false, ...means } as PaymentMeans),
      finish: vi.fn<NonNullable<PayRoad['finish']>>(),
    };
    return road satisfies PayRoad;
  };
  /** Presses once, and waits for what the page learns. */
  const pay = async (road: PayRoad = cardRoad()) => {
    const outcome = firstValueFrom(submission.outcome$);
    submission.press(road);
    return outcome;
  };
  const count = async (operation: string) => (await airline.calls(operation)).length;
  /** What the airline has taken for the trip, and keeps. */
  const taken = async () => {
    const bookings = TestBed.inject(BookingDataService);
    const { data: session } = await firstValueFrom(bookings.getBookingFromState());
    const recordLocator = session?.booking?.recordLocator;
    if (!recordLocator) return 0;
    const { data } = await firstValueFrom(bookings.getBooking({ recordLocator, lastName }));
    return data!.booking!.payments!.reduce((sum, { amounts }) => sum + amounts!.amount!, 0);
  };
  return { airline, store, payments, submission, outcomes, told, pushTag, cardRoad, pay, count, taken };
}

it('pays what Pay said with the card that was typed, and leads on', async () => {
  const { store, payments, submission, told, cardRoad, pay, count, taken } = await start();
  const said = payments.totalDue();
  const road = cardRoad();
  const outcome = await pay(road);
  expect(outcome).toMatchObject({ is: 'booked', recordLocator: store.snapshot().booking!.recordLocator });
  expect(submission.phase()).toBe('booked');
  expect([store.commitUnderWay.value, told]).toEqual([false, []]);
  expect(road.finish).toHaveBeenCalledExactlyOnceWith(outcome);
  expect(await taken()).toBe(said);
  expect(await count('addPayments')).toBe(1);
});

it.each<[string, string, ...{ operation: string; [kind: string]: string | number | boolean }[]]>([
  ['the answer to the commit is lost', 'Kline', { operation: 'commitBookingV2', lost: true }],
  ['the airline never tells how the commit went', 'Kline', { operation: 'bookingStatus', status: 503, times: 200 }],
  ['the question for it is refused', 'Kline', { operation: 'bookingStatus', code: 'B0' }],
])('opens the confirmation when %s, since the booking is there', async (_, lastName, ...troubles) => {
  const { airline, payments, told, pay, count, taken } = await start({ lastName, patience: 500 });
  const said = payments.totalDue();
  for (const trouble of troubles) await airline.trouble(trouble);
  expect((await pay()).is).toBe('booked');
  expect(told).toEqual([]);
  expect([await count('addPayments'), await count('commitBookingV2'), await taken()]).toEqual([1, 1, said]);
});
