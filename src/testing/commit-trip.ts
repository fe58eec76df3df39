import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { BookingCommitService } from '../app/core/booking/booking-commit-service';
import type { CommitMemo } from '../app/core/booking/pending-commit';
import { StoreService } from '../app/core/state/store-service';
import type { TestAirline } from './airline';

/** Makes the app poll faster, so that a test soon sees the end of a commit. */
export function pollQuickly(airline: TestAirline) {
  airline.environment.kvqConfig.bookingCommitPollSettings = {
    maxPollDurationMilliseconds: 4000,
    startPollDelayMilliseconds: 0,
    pollIntervalMilliseconds: 20,
  };
}

/** Pays for the booking in the store, whose guests must have names. Returns the query for editing its trip. */
export async function commitTrip(remember?: CommitMemo) {
  const store = TestBed.inject(StoreService);
  const card = { paymentMethodCode: 'VI', amount: store.snapshot().booking!.breakdown!.balanceDue, currencyCode: 'USD', installments: 1 };
  const payment = { ...card, paymentFields: { ACCTNO: '4111111111111111' } };
  await firstValueFrom(TestBed.inject(BookingCommitService).commitBookingAndWaitUntilProcessed([payment], { remember }));
  const { recordLocator, journeys, passengers } = store.snapshot().booking!;
  const lastName = passengers[0]!.value.name!.last!;
  return `?${new URLSearchParams({ journeyKey: journeys[0]!.journeyKey, recordLocator: recordLocator!, lastName })}`;
}
