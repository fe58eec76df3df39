/*
 * Loads the card offer from the test airline and reads it back from the store, because the loading
 * method itself returns nothing to wait for.
 */
import { TestBed } from '@angular/core/testing';
import { first, firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { StoreService } from '../../core/state/store-service';
import { BarclaysOfferingService } from './barclays-offering-service';

it('puts the offer for the airline’s card into the store', async () => {
  TestBed.configureTestingModule({ providers: [new TestAirline().providers] });
  TestBed.inject(BarclaysOfferingService).getBarclaysOffering();
  // The store may have no offer yet, so empty values are skipped.
  const offering = await firstValueFrom(TestBed.inject(StoreService).barclaysOffering$.pipe(first((offer) => !!offer)));
  expect(offering?.applyNowUrl).toMatch(/credit-card\/apply$/);
});
