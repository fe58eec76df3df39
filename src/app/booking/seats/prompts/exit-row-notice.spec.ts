import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { aboard, aBooking, aJourney, aSegment } from '../../../../testing/bookings';
import { TestFlags } from '../../../../testing/test-flags';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { CORRECTION } from '../../../ui/header/page-history';
import { ExitRowNotice } from './exit-row-notice';

it('leads a guest who needs assistance from the exit row to the seats of that flight', async () => {
  TestBed.configureTestingModule({
    providers: [
      new TestFlags().provider,
      provideRouter([]),
      { provide: AnalyticsService, useValue: { sendClickEvent: vi.fn(), sendModalViewEvent: vi.fn() } },
    ],
  });
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
  const seats = [{ unitKey: '', unitDesignator: '12A', seatInformation: { propertyList: [{ key: 'EXITROW', value: 'TRUE' }] } }];
  const bookedWith = (...codes: string[]) => {
    const ssrs = codes.map((ssrCode) => ({ ssrCode, ssrKey: ssrCode }));
    return aBooking({ guests: [{}], journeys: [aJourney({ segments: [aSegment({ passengerSegment: aboard({ seats, ssrs }) })] })] });
  };
  const dialog = () => document.querySelector('alert-modal');

  await TestBed.inject(ExitRowNotice).showFor(bookedWith(), '/seats', {});
  expect(dialog()).toBeNull();
  await TestBed.inject(ExitRowNotice).showFor(bookedWith('WCHC'), '/seats', { recordLocator: 'ABCDEF' });
  await vi.waitFor(() => expect(dialog()?.textContent).toContain("Guests who need assistance can't sit in exit rows."));
  [...dialog()!.querySelectorAll('button')].find(({ textContent }) => textContent.includes('Change Seat'))!.click();
  const queryParams = { recordLocator: 'ABCDEF', journeyKey: 'journey', segmentKey: 'segment', passengerKey: 'guest 0' };
  expect(navigate).toHaveBeenCalledExactlyOnceWith(['/seats'], { queryParams, state: CORRECTION });
  await vi.waitFor(() => expect(dialog()).toBeNull());
});
