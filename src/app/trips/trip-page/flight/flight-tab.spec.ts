/*
 * Checks which confirmation codes the flight tab shows and copies. Each case renders the tab,
 * compares its whole visible text, presses every button and compares the codes that reached the
 * clipboard service.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { aBooking } from '../../../../testing/bookings';
import { aLoadedTrip } from '../../../../testing/loaded-trip';
import { shownText } from '../../../../testing/shown-text';
import { ClipboardService } from '../../../platform/device/clipboard-service';
import { ManageTripService } from '../manage-trip-service';
import { TripReceipts } from '../receipt/trip-receipts';
import { FlightTab } from './flight-tab';

it.each([
  ['partnr', true, 'Partner Confirmation: PARTNR | Tavro Confirmation: SHARED', ['PARTNR', 'SHARED']],
  ['shared', false, 'Flight Confirmation: SHARED', ['SHARED']],
])('shows and copies the codes of a trip that was found with "%s"', async (originalPnr, isExternalPnrBooking, shown, copied) => {
  const copy = vi.fn<ClipboardService['copy']>();
  // Without journeys there are no flight cards, so the codes are the only text and their buttons
  // the only ones to press.
  const trip = aLoadedTrip({ booking: aBooking({ journeys: [] }), recordLocator: 'SHARED', originalPnr, isExternalPnrBooking });
  TestBed.configureTestingModule({
    providers: [
      { provide: ManageTripService, useValue: { trip: signal(trip), canRequestReceipt: signal(false) } },
      { provide: TripReceipts, useValue: {} },
      { provide: ClipboardService, useValue: { copy } },
    ],
  });
  const fixture = TestBed.createComponent(FlightTab);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  expect(shownText(element)).toBe(shown);
  element.querySelectorAll('button').forEach((button) => button.click());
  // The order counts: the partner's code comes first, and in capitals, although originalPnr is in
  // lower case.
  expect(copy.mock.calls.map(([code]) => code)).toEqual(copied);
});
