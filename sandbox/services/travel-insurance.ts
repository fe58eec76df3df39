import type { Call, Service, Wire } from '../kernel/call';
import { Refusal } from '../kernel/call';
import { cardsInsurersRefuse } from '../world/special-cases';
import { addDays } from '../world/time';
import { done } from './session-booking';

const SHARE = 0.065;
const SMALLEST = 9;

/** The insurer's offer, or none if the premium would be more than two thirds of the insured amount. */
function offerFor({ insuredAmount, insuredIndividuals }: Wire) {
  const premium = Math.max(SMALLEST, Math.round(insuredAmount * SHARE * 100) / 100);
  if (premium * 1.5 > insuredAmount || !insuredIndividuals.some((each: Wire) => each.primaryInsured)) return null;
  return {
    productCode: '009050',
    planCode: 'P1',
    benefitCode: 'TRIPCOST',
    quoteId: `Q-${Math.round(insuredAmount * 100)}`,
    basePremium: premium.toFixed(2),
    totalPremium: premium.toFixed(2),
  };
}

function offerWithPage(quote: Wire) {
  const offer = offerFor(quote);
  const html = `<section><h3>Protect your trip</h3><p>Get your money back when you have to cancel, for $${offer?.totalPremium}.</p></section>`;
  return offer && { ...offer, html, variant: 'A', offerId: `O-${offer.quoteId}` };
}

function purchase({ input: { recordLocator, purchase: policy } }: Wire, { world }: Call) {
  const { payments, outboundJourney, returnJourney, quoteId, totalPremium } = policy;
  if (cardsInsurersRefuse.numbers.some((number) => number === payments[0].cardNumber)) {
    throw new Refusal('TI1', 'The card was declined. Your trip is booked without trip protection.');
  }
  const booking = world.bookings.find(recordLocator);
  if (!booking || !quoteId) throw new Refusal('TI2', 'There is no trip to protect.');
  world.premiums.set(booking.key!, Math.round(totalPremium * 100));
  const effectiveDate = outboundJourney.departureTime.slice(0, 10);
  return {
    policyDetails: {
      policyNumber: `TG${recordLocator}`,
      policyStatus: 'Active',
      effectiveDate,
      expirationDate: returnJourney?.arrivalTime.slice(0, 10) ?? addDays(effectiveDate, 30),
      policyLookup: `TG${recordLocator}`,
    },
    ...done,
  };
}

/** Quotes for trip protection. */
export const insurance: Service = {
  path: 'gateway/travel-insurance',
  operations: {
    quote: { quote: ({ quote }) => ({ quoteResponse: offerFor(quote), ...done }) },
    quoteV2: { quoteV2: ({ quote }) => ({ quoteResponse: offerWithPage(quote), ...done }) },
  },
};

/** Sells trip protection. It receives card numbers, so it is behind the gateway for cards. */
export const insurancePayment: Service = { path: 'pci/travel-insurance-payment', operations: { purchase: { purchase } } };
