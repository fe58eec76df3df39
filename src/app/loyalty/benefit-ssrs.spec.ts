import { aboard, aBooking, aJourney, aSegment } from '../../testing/bookings';
import { LoyaltyTier } from '../core/model/booking/booking-codes';
import { categorizeBenefitSsrs, overallCategoryOf } from './benefit-ssrs';

const { Member, Tavry2, Tavry3 } = LoyaltyTier;

/** One guest has all the services. Those with a price were paid for. */
function categoriesOf(services: string, tier: LoyaltyTier, isCardHolder: boolean) {
  const all = services.split(' ').map((service) => service.split('=') as [string, string?]);
  const ssrs = all.map(([ssrCode]) => ({ ssrCode, ssrKey: ssrCode }));
  const fees = all.map(([ssrCode, price]) => ({ ssrCode, serviceCharges: [{ amount: Number(price ?? 0) }, { amount: 0 }] }));
  const segments = [aSegment({ passengerSegment: aboard({ ssrs }) })];
  const found = categorizeBenefitSsrs(aBooking({ journeys: [aJourney({ segments })], guests: [{ fees }] }), tier, isCardHolder);
  return { found: found.map(({ ssrCode, category }) => `${ssrCode} ${category}`), overall: overallCategoryOf(found, tier) };
}

it.each([
  ['PRTY WIFI', Tavry2, false, ['PRTY Loyalty', 'WIFI Loyalty'], 'Loyalty'],
  ['PRTY WIFI=8', Tavry2, false, ['PRTY Loyalty', 'WIFI Bundle'], 'Alacarte'],
  ['PRTY WIFI', Member, true, ['PRTY Card Holder', 'WIFI Card Holder'], 'Card Holder'],
  ['PRTY WIFI', Member, false, ['PRTY Alacarte', 'WIFI Alacarte'], 'Alacarte'],
  ['TQBY', Tavry3, true, ['TQBY Loyalty'], 'Alacarte'],
  ['WIFI CB1 TQBY', Tavry3, true, ['WIFI Loyalty', 'TQBY Loyalty'], 'Loyalty'],
  ['CB1', Member, true, [], 'Alacarte'],
])('categorises %s for a traveller of level %d, with the credit card: %s', (services, tier, isCardHolder, found, overall) => {
  expect(categoriesOf(services, tier, isCardHolder)).toEqual({ found, overall });
});
