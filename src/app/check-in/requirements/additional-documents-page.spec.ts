import { TestBed } from '@angular/core/testing';
import { shownText } from '../../../testing/shown-text';
import { travelAbroad } from '../../../testing/travel-abroad';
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
