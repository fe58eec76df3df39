/*
 * Runs the guard in a real router with a mocked browser location, and checks the history it
 * leaves, the loader and the handling of a failed booking. A subject stands in for the booking, so
 * each test decides when it completes or fails. Every test calls start first; those that follow a
 * link then call open, which returns once the guard has subscribed to that subject.
 */
import { Location } from '@angular/common';
import { provideLocationMocks } from '@angular/common/testing';
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { Subject } from 'rxjs';
import { provideConfig } from '../../../core/config/provide-config';
import { sandboxEnvironment } from '../../../core/config/sandbox-environment';
import { FullPageLoaderService } from '../../../platform/loading/full-page-loader-service';
import { OtaGuard } from './ota-guard';
import { OtaService } from './ota-service';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class Page {}

/**
 * Written with the router's own encoding, because the tests compare whole addresses as text. The
 * agency's sourceOrganization is added only to the link, since the guard drops it from the address
 * of the flights.
 */
const search = 'origin=DEN&destination=LAS&beginDate=2027-06-11&passengers=%7B%22types%22:%5B%5D%7D&outbound=Q3214&product=Qira';
const link = `/tabs/booking/seats?${search}&sourceOrganization=ota`;

function start() {
  const booking = new Subject<void>();
  TestBed.configureTestingModule({
    providers: [
      provideLocationMocks(),
      provideRouter([
        { path: 'tabs/booking/seats', canActivate: [OtaGuard], component: Page },
        { path: '**', component: Page },
      ]),
      provideConfig(sandboxEnvironment('http://airline.example')),
      { provide: OtaService, useValue: { startOTABooking: () => booking } },
    ],
  });
  const loader = TestBed.inject(FullPageLoaderService);
  const router = TestBed.inject(Router);
  /** Waits until the link's trip is being booked. */
  const open = async () => {
    // The guard lets the navigation finish at once and imports the booking service afterwards, so
    // the end of the navigation doesn't mean that the booking has begun.
    await router.navigateByUrl(link);
    await vi.waitUntil(() => booking.observed, 4000);
  };
  return { booking, loader, open, router, location: TestBed.inject(Location) };
}

it.each([
  ['opens the app', link],
  ['is opened inside the running app', '/tabs/home'],
])('going back from a link that %s leads to the flights of its search, never to the link', async (_, first) => {
  const { router, open, location } = start();
  // Browsers leave more characters encoded than the router does.
  location.replaceState(first.replace(':', '%3A'));
  router.initialNavigation();
  await open();
  expect(location.path()).toBe(link);
  location.back();
  expect(location.path()).toBe(`/tabs/booking/availability/outbound?${search}`);
  // A link that opened the app has its own history entry replaced by the flights, so nothing of
  // the app comes before them. Inside the running app the flights are added after the home page,
  // which a second step back must reach.
  if (first === link) return;
  location.back();
  expect(location.path()).toBe(first);
});

it('covers the page until the booking is ready', async () => {
  const { open, loader, booking } = start();
  await open();
  expect(loader.loading).toBe(true);
  expect(loader.loadingText).toBe('Hang tight while we load your flights.');
  // Completes without a value, because the guard uncovers the page on completion.
  booking.complete();
  expect(loader.loading).toBe(false);
});

it('explains why there is no booking, and leads to the other flights of the search', async () => {
  const { open, loader, booking } = start();
  const processLoadingError = vi.spyOn(loader, 'processLoadingError').mockReturnValue(undefined as never);
  await open();
  booking.error(new Error('Flights Not Found'));
  expect(processLoadingError).toHaveBeenCalledExactlyOnceWith(
    'Flights Not Found',
    "We couldn't load your selected flights. Please start your search again.",
    'booking',
    `/tabs/booking/availability/outbound?${search}`,
    expect.any(Function),
  );
  // The last argument is a function that tells whether the link is still the current address. It
  // is here, as nothing has navigated away.
  expect(processLoadingError.mock.lastCall![4]!()).toBe(true);
});

it('ignores other visits', async () => {
  const { router, loader } = start();
  await router.navigateByUrl('/tabs/booking/seats?origin=DEN');
  expect(loader.loading).toBe(false);
});
