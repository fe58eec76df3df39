/*
 * Checks that the loaded perks can be looked up by the names that `getBundleName` gives to the
 * bundle codes.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../../testing/airline';
import { getBundleName } from '../../../core/model/booking/booking-predicates';
import { ContentfulBundleService } from './contentful-bundle-service';

it('finds the perks of every bundle by the name on its card', async () => {
  TestBed.configureTestingModule({ providers: [new TestAirline().providers, provideRouter([])] });
  const perks = await firstValueFrom(TestBed.inject(ContentfulBundleService).getBundlesPerks());
  // The perks are keyed by displayed name, not by code, so a slightly different spelling would
  // find nothing.
  for (const code of ['NO', 'EZU', 'BZU', 'AZU']) expect(perks[getBundleName(code)]).toBeTruthy();
});
