import type { Service } from '../kernel/call';
import { Status } from '../kernel/call';
import { numbersOf } from '../world/levels';
import { memberOf } from './member-of';

/** The benefits that members hold, and those that a trip makes use of. */
export const benefits: Service = {
  path: 'gateway/benefits',
  rest: {
    'GET guest-benefits/:id': (call) => {
      const found = memberOf(call).standing.choices.find(({ benefit }) => String(benefit?.id) === call.params['id'])?.benefit;
      if (!found) throw new Status(404, { errorCode: 'BE4', errorMessage: 'Unknown benefit.' });
      const { id, offer } = found;
      return { guestBenefit: { ID: String(id), BenefitName: offer.code, BenefitUUID: offer.uuid, BenefitMetadata: numbersOf(offer) } };
    },
    'GET bundle-upgrades': (call) => ({ bundleUpgrades: memberOf(call).standing.upgrades.map((benefitId) => ({ benefitId })) }),
    'POST bundle-upgrades/:benefitId/redeem': (call) => {
      const { Pnr, JourneyKey, PassengerKey } = call.body as Record<string, string>;
      const applied = { recordLocator: Pnr!, journeyKey: JourneyKey!, passengerKey: PassengerKey! };
      if (!memberOf(call).standing.redeem(call.params['benefitId']!, applied))
        throw new Status(409, { errorCode: 'BE2', errorMessage: 'This upgrade has been used.' });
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
