/*
 * Tests bundle upgrades from purchase to use, against a simulated airline. The test signs in, buys
 * a trip for two guests, and then checks the offer, the redemption and the upgrade as applied to
 * the trip. The steps depend on each other: the upgrade needs the record locator, which is only
 * read once the commit has been processed.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../testing/airline';
import { sellTrip } from '../../testing/sell-trip';
import { signIn } from '../../testing/sign-in';
import { parseRecord } from '../core/api/failure';
import { AvailabilityService } from '../core/availability/availability-service';
import { BookingCommitService } from '../core/booking/booking-commit-service';
import { CommitStatusService } from '../core/booking/commit-status-service';
import { BundleCode } from '../core/model/booking/booking-codes';
import { getPassengerKeysFromBooking } from '../core/model/booking/booking-keys';
import { GoogleAnalyticsService } from '../platform/analytics/google-analytics-service';
import { FeatureFlagService } from '../platform/flags/feature-flag-service';
import { NotificationService } from '../platform/notifications/notification-service';
import { BenefitsService } from './benefits-service';
import { LoyaltyBenefitsService } from './loyalty-benefits-service';

async function start() {
  const airline = new TestAirline();
  // Polling starts at once and repeats every 20 milliseconds, so the test hardly waits for the
  // commit, and gives up after a second.
  airline.environment.kvqConfig.bookingCommitPollSettings = {
    maxPollDurationMilliseconds: 1000,
    startPollDelayMilliseconds: 0,
    pollIntervalMilliseconds: 20,
  };
  // Empty objects are enough as long as the test calls no method of these two services; a call
  // would throw a TypeError.
  const unused = [GoogleAnalyticsService, NotificationService].map((provide) => ({ provide, useValue: {} }));
  const flags = { provide: FeatureFlagService, useValue: { isEnabledSync: () => false } };
  TestBed.configureTestingModule({ providers: [airline.providers, unused, flags] });
  // The benefit requests are sent with withAuth, so the session has to exist before the tests use
  // the service.
  await signIn(airline);
  return { airline, service: TestBed.inject(LoyaltyBenefitsService) };
}

/** Two guests buy a trip with the Qira bundle. */
async function buyTrip() {
  const { booking, token } = await sellTrip();
  const { journeyKey } = booking.journeys[0]!;
  // The bundle has to be in the booking before the commit, because the upgrade offered later
  // starts from it.
  await firstValueFrom(TestBed.inject(AvailabilityService).sellBundleHelper(journeyKey, booking.passengers, BundleCode.QIRA));
  await firstValueFrom(TestBed.inject(BookingCommitService).commitBookingGraphV2('commit', { sendReferral: false }));
  const { details } = await firstValueFrom(TestBed.inject(CommitStatusService).waitUntilBookingProcessed('commit'));
  return { token, journeyKey, guests: getPassengerKeysFromBooking(booking), pnr: parseRecord(details)!['recordLocator'] as string };
}

it("upgrades the bundle of one guest, and never sends the session's token", async () => {
  const { airline, service } = await start();
  const { token, journeyKey, guests, pnr } = await buyTrip();
  const [guest = '', other = ''] = guests;
  const availability = await firstValueFrom(service.getLoyaltyBundleUpgradeAvailability(pnr));
  const offer = { current_bundle: 'EZU', bundle_upgrade: 'BZU' };
  expect(availability.data!.loyaltyBundleUpgradeAvailability!.passengerBundleInfo).toEqual({
    [journeyKey]: { [guest]: offer, [other]: offer },
  });

  // Each call requests the list again, so the second one shows what the airline still has after
  // the redemption, which is the first list without its first entry.
  const upgrades = async () => (await firstValueFrom(service.getBundleUpgrades())).bundleUpgrades!;
  const [upgrade, ...rest] = await upgrades();
  await firstValueFrom(service.redeemBundleUpgrade({ Pnr: pnr, JourneyKey: journeyKey, PassengerKey: guest }, upgrade!));
  expect(await upgrades()).toEqual(rest);
  const [sent] = await airline.calls(`bundle-upgrades/${upgrade!.benefitId}/redeem`);
  // The key ends in digits because the service builds it with Date.now(). The next check covers
  // the whole recorded call, not just this key.
  expect(sent!.body).toMatchObject({ RedisKey: expect.stringMatching(/^commit:\w+:\d+$/) as string });
  expect(JSON.stringify(sent)).not.toContain(token);

  // Only the guest who got the upgrade is listed, with a count of 1; the other guest doesn't
  // appear at all.
  const applied = TestBed.inject(BenefitsService).appliedBundleUpgrades(pnr, [journeyKey], guests);
  expect((await firstValueFrom(applied)).data).toEqual({ journeys: { [journeyKey]: { passengers: { [guest]: 1 } } } });
});
