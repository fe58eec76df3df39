import type { TripTotalData } from '../app/payment/trip-total/trip-total-data';

/** A trip for two from Boston to San Diego and back, with a bag that a promotion has made cheaper. */
export const aTripTotal = (total: Partial<TripTotalData> = {}): TripTotalData => ({
  totalDueNow: 634.2,
  flights: {
    flights: [
      {
        direction: 'outbound',
        route: 'BOS → SAN',
        fareLabel: '2 Guests Base Fare',
        fareAmount: 118,
        bundleLabel: 'Qira Bundles',
        bundleAmount: 60,
        flightTotal: 178,
      },
      {
        direction: 'return',
        route: 'SAN → BOS',
        fareLabel: '2 Guests Base Fare',
        fareAmount: 136,
        bundleLabel: 'Qirer Bundles',
        bundleAmount: 140,
        flightTotal: 276,
      },
    ],
    taxes: [
      { label: 'Federal Excise Tax', amount: 32.4 },
      { label: 'September 11 Security Fee', amount: 28.8 },
    ],
    infantTaxes: [],
    taxesTotal: 61.2,
    infantTaxesTotal: 0,
    subtotal: 515.2,
    buddyDiscountPerFlight: 0,
    flightPromoPerFlight: 0,
    cardholderDiscountPerFlight: 0,
  },
  addOns: [
    {
      category: 'bags',
      label: 'Bags',
      amount: 35,
      details: [
        { description: 'BOS → SAN: 1 Checked', amount: 35, bundleTooltip: null },
        { description: 'SAN → BOS: 2 Checked', amount: 0, bundleTooltip: 'Included in Qirer Bundle' },
      ],
    },
    {
      category: 'seats',
      label: 'Seats',
      amount: 84,
      details: [{ description: 'BOS → SAN: 2 Extra Legroom', amount: 84, bundleTooltip: null }],
    },
  ],
  addOnsSubtotal: 119,
  addOnsSummaryText: 'Bags, Seats',
  addOnPromos: { bags: { promoLabel: 'SUN10', discountAmount: 10, originalTotal: 0 } },
  useTavroPointsCurrency: false,
  ...total,
});

export const aHotelInTheTotal: TripTotalData['addOns'][number] = {
  category: 'hotel',
  label: 'Hotel',
  amount: 150,
  details: { name: 'Sea View', nights: 2, nightsAmount: 130, taxesAndFees: 20, hotelTotal: 175, dueAtProperty: 25 },
};
