/*
 * Mounts the toggle on a stubbed search service, presses its tabs and checks the requests,
 * analytics events and error messages that follow. `show` builds the component and returns the
 * stubs with a `press` helper. Tests await `press` before they look at the stubs, because the
 * component requests prices only after a paint.
 */
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY, throwError } from 'rxjs';
import { recordEvents } from '../../../../testing/recorded-events';
import { LoyaltyFilter } from '../../../core/model/booking/request-codes';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { LoyaltyToggle } from './loyalty-toggle';

async function show(isLoading = false) {
  // `loyaltyType` stays at dollars throughout a test, because the stubbed `changeLoyalty` doesn't
  // update it.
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
  /** The tab is highlighted before the prices are requested. */
  const press = async (tab: HTMLButtonElement) => {
    tab.click();
    await fixture.whenStable();
    // A disabled button ignores the click, so during loading the points tab stays unpressed.
    expect(tab.ariaPressed).toBe(String(!isLoading));
    // Waits for a frame and then a task, so that the request handed to `afterPaint` has been made.
    await new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
  };
  return { search, events, showNotification, press, dollars: dollars!, points: points! };
}

it('loads the flights in the other currency, and reports only changes', async () => {
  const { search, events, press, dollars, points } = await show();
  await press(points);
  await press(dollars);
  expect(search.changeLoyalty.mock.calls).toEqual([
    [LoyaltyFilter.PointsOnly, true, true],
    [LoyaltyFilter.MonetaryOnly, true, true],
  ]);
  // The press on dollars still requests prices, but sends no event: the stub's currency is dollars
  // already.
  expect(events.sent).toEqual([{ event: 'track_click', clicked_element: 'switch_to_tavropoints', event_detail: 'loyalty_toggle' }]);
});

it('does nothing while fares are loading', async () => {
  const { search, events, press, points } = await show(true);
  await press(points);
  expect(search.changeLoyalty).not.toHaveBeenCalled();
  expect(events.sent).toEqual([]);
});

it("shows an error when the other prices can't be loaded", async () => {
  const { search, showNotification, press, points } = await show();
  // Replacing the stub's answer after `show` is early enough, since `changeLoyalty` is first
  // called on a press.
  search.changeLoyalty.mockReturnValue(throwError(() => new Error('offline')));
  await press(points);
  expect(showNotification).toHaveBeenCalledOnce();
});
