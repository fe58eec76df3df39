import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY, throwError } from 'rxjs';
import { recordEvents } from '../../../../testing/recorded-events';
import { LoyaltyFilter } from '../../../core/model/request-codes';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { LoyaltyToggle } from './loyalty-toggle';

async function show(isLoading = false) {
  const search = {
    isLoading: signal(isLoading),
    loyaltyType: signal(LoyaltyFilter.MonetaryOnly),
    changeLoyalty: vi.fn<AvailabilityHelperService['changeLoyalty']>(() => EMPTY),
  };
  const events = recordEvents();
  const showNotification = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      events.provider,
      { provide: AvailabilityHelperService, useValue: search },
      { provide: NotificationService, useValue: { showNotification } },
    ],
  });
  const fixture = TestBed.createComponent(LoyaltyToggle, { bindings: [inputBinding('updateLowFaresAndSimpleAvailability', () => true)] });
  await fixture.whenStable();
  const [dollars, points] = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
  return { search, events, showNotification, dollars: dollars!, points: points! };
}

it('brings the flights in the other currency, and reports only a change', async () => {
  const { search, events, dollars, points } = await show();
  points.click();
  dollars.click();
  expect(search.changeLoyalty.mock.calls).toEqual([
    [LoyaltyFilter.PointsOnly, true, true],
    [LoyaltyFilter.MonetaryOnly, true, true],
  ]);
  expect(events.sent).toEqual([{ event: 'track_click', clicked_element: 'switch_to_tavropoints', event_detail: 'loyalty_toggle' }]);
});

it('does nothing while fares are on their way', async () => {
  const { search, events, points } = await show(true);
  points.click();
  expect(search.changeLoyalty).not.toHaveBeenCalled();
  expect(events.sent).toEqual([]);
});

it('tells when the other prices cannot be had', async () => {
  const { search, showNotification, points } = await show();
  search.changeLoyalty.mockReturnValue(throwError(() => new Error('offline')));
  points.click();
  expect(showNotification).toHaveBeenCalledOnce();
});
