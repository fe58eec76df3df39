/*
 * Uses the rendered form as a traveller would: picks both ends, swaps them and searches. The
 * expected stations come from the same test airline that feeds the component, so the test holds no
 * list of its own.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { PrimaryResourcesService } from '../../core/stations/primary-resources-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { providePlatform } from '../../platform/provide-platform';
import { MiniFlightSearch } from './mini-flight-search';

it('offers every origin and only its destinations, and opens the full search with both ends', async () => {
  const pushTag = vi.fn();
  TestBed.configureTestingModule({
    providers: [
      new TestAirline().providers,
      providePlatform(),
      provideRouter([]),
      { provide: GoogleAnalyticsService, useValue: { pushTag } },
    ],
  });
  const resources = (await firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources()))!;
  const fixture = TestBed.createComponent(MiniFlightSearch);
  await fixture.whenStable();
  const form = fixture.nativeElement as HTMLElement;
  const [from, to] = form.querySelectorAll('input');
  // Reads the three letters in brackets from each option. An option without them makes the test
  // fail here.
  const options = () => [...form.querySelectorAll('[role=option]')].map(({ textContent }) => /\((\w{3})\)/.exec(textContent)![1]!);
  // Returns the codes that were on offer before the choice. A code that isn't offered finds no
  // option, and the click throws.
  const pick = async (box: HTMLInputElement, code: string) => {
    box.click();
    await fixture.whenStable();
    const offered = options();
    form.querySelectorAll<HTMLElement>('[role=option]')[offered.indexOf(code)]!.click();
    await fixture.whenStable();
    return offered;
  };
  const search = [...form.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === 'Search')!;
  const served = (origin: string) =>
    resources.markets.values.filter((market) => market.origin === origin).map(({ destination }) => destination);

  await pick(from!, 'BOS');
  expect(search.disabled).toBe(true);
  const [destination = ''] = served('BOS');
  // Both lists are sorted, because which stations are offered matters here and their order
  // doesn't.
  expect((await pick(to!, destination)).sort()).toEqual(served('BOS').sort());
  expect(search.disabled).toBe(false);
  // A destination is chosen by now, yet the list of origins isn't narrowed to those that serve it.
  expect((await pick(from!, 'BOS')).length).toBe(resources.stations.values.length);

  form.querySelector<HTMLElement>('#mini-reverse-trip-icon')!.click();
  await fixture.whenStable();
  // Replaces the navigation, as the router has no routes here.
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
  search.click();
  // The ends are the other way round than they were picked, which shows that the swap reached both
  // the address and the analytics event.
  const ends = { origin: destination, destination: 'BOS' };
  expect(navigate).toHaveBeenCalledExactlyOnceWith(['/tabs/booking'], { queryParams: ends });
  expect(pushTag).toHaveBeenCalledExactlyOnceWith({ event: 'partial_flight_search', ...ends });
});
