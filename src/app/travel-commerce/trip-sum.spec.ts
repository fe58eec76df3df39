import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../testing/airline';
import { nameGuests } from '../../testing/name-guests';
import { sellTrip } from '../../testing/sell-trip';
import { TestFlags } from '../../testing/test-flags';
import { addAmounts } from '../core/model/money/amounts';
import { StoreService } from '../core/state/store-service';
import { NotificationService } from '../platform/notifications/notification-service';
import { TravelCommerceService } from './cars/travel-commerce-service';
import { TripSum } from './trip-sum';

it('includes a car that the traveller has chosen but not saved, also after a reload', async () => {
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      new TestFlags({}).provider,
      { provide: NotificationService, useValue: { showNotification: () => Promise.resolve() } },
    ],
  });
  await sellTrip();
  await nameGuests();
  const [cars, store] = [TestBed.inject(TravelCommerceService), TestBed.inject(StoreService)];
  const offers$ = firstValueFrom(cars.tcAvailability$);
  cars.initialize();
  const [offer] = await offers$;
  const car = (offer!.budgetAvailability ?? offer!.avisAvailability)!;
  await firstValueFrom(cars.addCarToCart(car));

  // What a reload forgets.
  store.travelCommerceOrderSubject.next(null);
  const sum = TestBed.inject(TripSum);
  await vi.waitFor(() => expect(sum.dollars()).toBe(addAmounts(store.snapshot().booking!.breakdown!.balanceDue, car.maxPrice!)));
});
