import type { Service } from '../kernel/call';
import { Refusal, Status } from '../kernel/call';
import { numbersOf } from '../world/levels';
import { addLevelServices, upgrade, upgradesFor } from '../world/trip-benefits';
import { memberOf } from './member-of';
import { bookingOf, done } from './session-booking';

/** The demo trip whose upgrades are sent as JSON text. */
const TOLD_AS_TEXT = 'AHEADX';

/** Members' benefits, and those that are used on a trip. */
export const benefits: Service = {
  path: 'gateway/benefits',
  rest: {
    'POST benefits/ssrs': (call) => {
      addLevelServices(bookingOf(call), memberOf(call).standing.level);
      return { message: 'The benefits are on the booking.' };
    },
    // The airline's fares don't include discounts for a companion yet.
    'PATCH buddy-discounts': (call) => {
      memberOf(call);
      return { message: 'Done.' };
    },
    'GET guest-benefits/:id': (call) => {
      const found = memberOf(call).standing.choices.find(({ benefit }) => String(benefit?.id) === call.params['id'])?.benefit;
      if (!found) throw new Status(404, { errorCode: 'BE4', errorMessage: 'Unknown benefit.' });
      const { id, offer } = found;
      return { guestBenefit: { ID: String(id), BenefitName: offer.code, BenefitUUID: offer.uuid, BenefitMetadata: numbersOf(offer) } };
    },
    'GET bundle-upgrades': (call) => ({ bundleUpgrades: memberOf(call).standing.upgrades.map((benefitId) => ({ benefitId })) }),
    'POST bundle-upgrades/:benefitId/redeem': (call) => {
      const { Pnr, JourneyKey, PassengerKey } = call.body as Record<string, string>;
      const booking = call.world.bookings.find(Pnr);
      const offer = booking && upgradesFor(booking).find((each) => each.journeyKey === JourneyKey && each.passengerKey === PassengerKey);
      if (!offer) throw new Status(409, { errorCode: 'B21', errorMessage: 'There is no better seat for this guest.' });
      if (!memberOf(call).standing.redeem(call.params['benefitId']!, { recordLocator: Pnr!, ...offer }))
        throw new Status(409, { errorCode: 'BE2', errorMessage: 'This upgrade has been used.' });
      upgrade(booking, offer);
      return { message: 'Redeemed' };
    },
    'POST bundle-upgrades/applied': ({ world, body }) => {
      const journeys: Record<string, { passengers: Record<string, number> }> = {};
      const applied = world.members.list.flatMap(({ standing }) => standing.appliedUpgrades);
      for (const { journeyKey, passengerKey } of applied.filter(({ recordLocator }) => recordLocator === body['pnr'])) {
        const { passengers } = (journeys[journeyKey] ??= { passengers: {} });
        passengers[passengerKey] = (passengers[passengerKey] ?? 0) + 1;
      }
      return { data: { journeys } };
    },
  },
};

/** Which guests on a member's trip could use a bundle upgrade. */
export const upgradeOffers: Service = {
  path: 'gateway/my-trips',
  operations: {
    loyaltyBundleUpgradeAvailability: {
      loyaltyBundleUpgradeAvailability: ({ recordLocator }, call) => {
        memberOf(call);
        const booking = call.world.bookings.find(recordLocator);
        if (!booking) throw new Refusal('MT8', 'No such booking.');
        const passengerBundleInfo: Record<string, Record<string, object>> = {};
        for (const { journeyKey, passengerKey, from, to } of upgradesFor(booking))
          (passengerBundleInfo[journeyKey] ??= {})[passengerKey] = { current_bundle: from, bundle_upgrade: to };
        // The real service sends either form, and callers can't know which one to expect.
        const isText = recordLocator === TOLD_AS_TEXT;
        return { passengerBundleInfo: isText ? JSON.stringify(passengerBundleInfo) : passengerBundleInfo, ...done };
      },
    },
  },
};
