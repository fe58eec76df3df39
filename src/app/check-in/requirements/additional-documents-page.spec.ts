import { TestBed } from '@angular/core/testing';
import { firstValueFrom, toArray } from 'rxjs';
import { shownText } from '../../../testing/shown-text';
import { travelAbroad } from '../../../testing/travel-abroad';
import { requestOf } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { BookingVisits } from '../../core/booking/booking-visits';
import type { Booking, Journey } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import { AdditionalDocumentsPage } from './additional-documents-page';
import { AdditionalDocumentsService } from './additional-documents-service';

async function start() {
  const page = await travelAbroad(AdditionalDocumentsPage, '/additional-documents');
  const text = () => shownText(page.element);
  await vi.waitFor(() => expect(text()).toContain('Review 2 items for your trip to Mexico.'));
  const recorded = async () =>
    (await page.airline.calls('verifyDocument')).map(({ body }) => {
      const { passengerKey, infant } = (body as { variables: { input: { passengerKey: string; infant: boolean } } }).variables.input;
      return passengerKey + (infant ? ' infant' : '');
    });
  return { ...page, text, recorded };
}

it('records the acknowledgement once for everybody', async () => {
  const { openTrip, recorded, press, airline } = await start();
  await press('I Understand');
  await press('I Understand');
  await press('Submit');
  await vi.waitFor(() => expect(openTrip).toHaveBeenCalledExactlyOnceWith({ recordLocator: 'ABROAD', lastName: 'Sato' }));
  expect(await recorded()).toEqual(['P1', 'P1 infant', 'P2']);
  expect(TestBed.inject(StoreService).snapshot().booking).toBeNull();
  expect(await airline.calls('timaticBookingRequirements')).toHaveLength(1);
});

it('keeps the last answer while it asks again, and when the new one is lost', async () => {
  const { airline } = await start();
  const booking = TestBed.inject(StoreService).snapshot().booking!;
  const [{ journeyKey }] = booking.journeys as [Journey];
  const documents = TestBed.inject(AdditionalDocumentsService);
  TestBed.inject(BookingResetService).forget();
  const answers = () => firstValueFrom(documents.hasOpenRequirements(booking, { journeyKey }).pipe(toArray()));
  expect(await answers()).toEqual([false, true]);
  expect(await answers()).toEqual([true, true]);
  await airline.trouble({ operation: 'timaticBookingRequirements', status: 503 });
  expect(await answers()).toEqual([true]);
  const record = (held: Booking) => documents.acknowledgeForAll(held, { journeyKey });
  await firstValueFrom(TestBed.inject(BookingVisits).during(requestOf(booking), record));
  expect(await answers()).toEqual([false, false]);
});

it('records nothing when the traveller chooses to complete it later', async () => {
  const { openTrip, recorded, press } = await start();
  await press('I Understand');
  await press('Complete Later');
  await vi.waitFor(() => expect(openTrip).toHaveBeenCalledOnce());
  expect(await recorded()).toEqual([]);
});

it('doesn’t use one journey’s rules for another', async () => {
  await start();
  const booking = TestBed.inject(StoreService).snapshot().booking!;
  const documents = TestBed.inject(AdditionalDocumentsService);
  expect(booking.journeys.map((journey) => documents.hasCardsFor(booking, journey))).toEqual([true, false]);
});
