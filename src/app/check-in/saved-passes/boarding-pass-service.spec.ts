import { TestBed } from '@angular/core/testing';
import { firstValueFrom, switchMap } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { BookingInitService } from '../../core/api/booking-init-service';
import { BookingDataService, wholeBookingOf } from '../../core/booking/booking-data-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { BoardingPassService } from './boarding-pass-service';

/**
 * The providers must be configured before anything is injected. Signing in comes first too, so
 * that the later check for a missing authorization header means something.
 */
async function start() {
  const airline = new TestAirline();
  // Written by `addAttributes` and read by `isEnabledSync`, as the service calls them in that
  // order.
  let origin: unknown;
  const flags = {
    addAttributes: ({ boardingPassOrigin }: Record<string, unknown>) => (origin = boardingPassOrigin),
    // One station has switched to the newer generation.
    isEnabledSync: () => origin === 'BOS',
  };
  TestBed.configureTestingModule({ providers: [airline.providers, { provide: FeatureFlagService, useValue: flags }] });
  await signIn(airline, 'rosa@tavro.example');
  const bookings = TestBed.inject(BookingDataService);
  const booking = wholeBookingOf(await firstValueFrom(bookings.retrieveBooking({ recordLocator: 'PASSES', lastName: 'Vidal' })));
  return { airline, booking, passes: TestBed.inject(BoardingPassService), token$: TestBed.inject(BookingInitService).waitForToken() };
}

it('requests the generation that the journey’s station uses, and reads both the same way', async () => {
  const { airline, booking, passes, token$ } = await start();
  const answers = await Promise.all(
    booking.journeys.map(async (journey) => {
      // Runs before the callback's first `await`, so the next journey can't replace the origin
      // before the flag is read.
      const useV2 = passes.shouldUseBoardingPassV2(journey);
      // Both requests use the first journey's key, so the answers differ by generation alone.
      const answer$ = token$.pipe(switchMap((token) => passes.getBoardingPasses(token, booking.journeys[0]!.journeyKey, useV2)));
      return { useV2, found: (await firstValueFrom(answer$)).data?.boardingPasses };
    }),
  );
  expect(answers.map(({ useV2 }) => useV2)).toEqual([true, false]);
  const codes = answers.map(({ found }) => found!.boardingPasses!.map(({ passenger }) => passenger.barCode));
  expect(codes[0]).toHaveLength(8);
  // In this test data a `^` in the bar code tells the newer generation from the older.
  expect(codes[0]![0]).toMatch(/^M1VIDAL\/ROSA .*\^/);
  expect(codes[1]![0]).not.toContain('^');
  const calls = await airline.calls('boardingPasses');
  // Both generations are requested at the same address, and without an authorization header
  // although a member is signed in.
  expect(calls.map(({ url, headers }) => [/gateway.*/.exec(url)![0], headers['authorization']])).toEqual(
    answers.map(() => ['gateway/boarding-pass/graph/public/boardingPasses', undefined]),
  );
});

// Both calls pass `true` for the newer generation, yet the payloads must appear under the older
// field names and with the older `__typename`.
it('returns wallet passes of the newer generation in the older format', async () => {
  const { booking, passes, token$ } = await start();
  const input = { dotrezToken: await firstValueFrom(token$), journeyKey: booking.journeys[0]!.journeyKey };
  const [apple, google] = await Promise.all([
    firstValueFrom(passes.getAppleWalletPasses(input, true)),
    firstValueFrom(passes.getGoogleWalletPasses(input, true)),
  ]);
  expect(apple.data?.appleWalletPasses).toMatchObject({
    __typename: 'AppleWalletPassesPayload',
    addToWalletLinks: [expect.stringMatching(/zip$/), expect.stringMatching(/zip$/)],
  });
  expect(google.data?.googleWalletPasses).toMatchObject({
    __typename: 'GoogleWalletPassesPayload',
    addToWalletLink: expect.any(String) as string,
  });
});
