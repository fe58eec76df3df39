import type { Offer, Order, Rental } from '../world/rental-cars';
import { companies, isCancelled, models, priceOf, totalOf } from '../world/rental-cars';
import { stationOf } from '../world/stations';
import { dollars } from './flight-forms';

const ACTIONS = { create: 0, cancel: 1, nothing: 3 };

/** The key contains the whole offer. */
export const keyOf = ({ company, category, place, pickUp, dropOff }: Offer) =>
  Buffer.from([company, category, place, pickUp, dropOff].join('|')).toString('base64url');

export function readKey(key: string): Offer {
  const [company, category, place, pickUp, dropOff] = Buffer.from(key, 'base64url').toString().split('|');
  return { company, category, place, pickUp, dropOff } as Offer;
}

const itemId = ({ company, place, category }: Offer) => `${company}${place}|${category}`;

export const stops = ({ place, pickUp, dropOff }: Offer) =>
  [pickUp, dropOff].map((usageDate) => ({ locationCode: place, usageDate, isTimeSet: true }));

function features(category: string) {
  const { seats, doors, bags, mpg } = models[category]!;
  const [large, small] = bags;
  const lines = [
    'Automatic transmission',
    'Air conditioning',
    `${seats} seats`,
    `${doors} doors`,
    `${large} large suitcases, ${small} small suitcases`,
    `${mpg} MPG or similar`,
  ];
  const list = lines.map((line) => `<Feature>${line}</Feature>`).join('');
  return `<?xml version="1.0"?><ResponseXML><Features>${list}</Features><AtAirport>true</AtAirport></ResponseXML>`;
}

const looks = (offer: Offer, picture: string) => ({
  itemId: itemId(offer),
  itemTypeCode: 'CAR',
  providerCode: offer.company,
  descriptionShort: `${models[offer.category]!.className} - ${models[offer.category]!.name} or similar`,
  descriptionLong: features(offer.category),
  thumbFilename: picture,
});

/** An offered car, with its price and the company's price elsewhere. */
export function offerForm(offer: Offer, picture: string) {
  const { total, atDesk, compared } = priceOf(offer);
  const price = dollars(total + atDesk);
  const key = keyOf(offer);
  return {
    key,
    ...looks(offer, picture),
    maxPrice: price,
    locationList: stops(offer),
    skuAvailabilityList: [
      { key: `${key}-sku`, token: `${key}-token`, skuCatalogAvailabilityList: [{ total: price }, { total: dollars(compared) }] },
    ],
  };
}

export function deskOf({ place, company }: Offer) {
  const { name, city, state, country } = stationOf(place);
  return {
    address1: `${companies[company]}, Rental Car Center`,
    address2: name,
    city,
    stateCode: state,
    countryCode: country,
    phoneWork: '8005550142',
  };
}

const terms = ({ company }: Offer) => [
  {
    description: 'Driver',
    terms: `${companies[company]} rents to drivers of 25 years and older with a valid license and a credit card in their own name.`,
  },
  { description: 'Cancellation', terms: 'Free of charge until one hour before the outbound flight.' },
];

function itemForm(rental: Rental) {
  const { list, taxes, fees, total, atDesk } = priceOf(rental);
  return {
    key: rental.key,
    ...looks(rental, rental.picture),
    orderItemCommitAction: ACTIONS[rental.next],
    orderItemStatusCode: rental.cancelledAt ? 'CAN' : null,
    cancelledDate: rental.cancelledAt ?? null,
    providerConfirmationNumber: rental.confirmation ?? null,
    orderItemParticipantList: [rental.driver],
    orderItemLocationList: stops(rental),
    orderItemAddress: deskOf(rental),
    discountedListPrice: dollars(list),
    taxTotal: dollars(taxes),
    feeTotal: dollars(fees),
    totalNow: dollars(total),
    total: dollars(total + atDesk),
    balanceDue: dollars(total),
    orderItemTermsConditionsList: terms(rental),
    orderItemSkuCatalogList: [{ orderItemSkuCatalogFeeList: [{ amount: dollars(fees), description: 'Airport Concession Fee' }] }],
  };
}

/** A session's order. Its total includes cars that are already paid for. */
export const orderForm = ({ rentals, customer }: Order) => ({
  orderItemList: rentals.map(itemForm),
  ...(customer && { orderCustomer: customer }),
  totalNow: dollars(totalOf(rentals)),
  total: dollars(totalOf(rentals) + rentals.reduce((sum, rental) => sum + (isCancelled(rental) ? 0 : priceOf(rental).atDesk), 0)),
});

function statusOf(rental: Rental): string {
  if (rental.cancelledAt) return 'Cancelled';
  return isCancelled(rental) ? 'CancelPending' : rental.confirmation ? 'Active' : 'Pending';
}

const text = (value: unknown) => (typeof value === 'string' ? value : null);

/** A rental as its booking contains it. */
export function addOnForm(rental: Rental) {
  const { total, atDesk, list, taxes, fees } = priceOf(rental);
  const { address1, address2, city, stateCode, countryCode, phoneWork } = deskOf(rental);
  const { driver, company, place, pickUp, dropOff, picture } = rental;
  const { className, name: modelName } = models[rental.category]!;
  const name = { first: text(driver['firstName']), middle: null, last: text(driver['lastName']) };
  const person = { name, dateOfBirth: text(driver['birthDate']), emailAddress: text(driver['emailAddress']) };
  const charge = (type: string, cents: number, collection = 'SellerChargeable') => ({
    type,
    code: 'CAR',
    ticketCode: null,
    collection,
    currencyCode: 'USD',
    amount: dollars(cents),
    details: null,
  });
  return {
    key: rental.key,
    value: {
      addOnKey: rental.key,
      type: 'Car',
      status: statusOf(rental),
      cultureCode: 'en-US',
      paymentRequired: true,
      reference: rental.key,
      isHistorical: false,
      summary: {
        total: dollars(total + atDesk),
        held: 0,
        charged: dollars(total),
        supplierCode: company,
        beginDate: pickUp,
        beginLocation: place,
        endDate: dropOff,
        endLocation: place,
        externalReference: rental.confirmation ?? null,
        description: `${className} Car from ${companies[company]}`,
        externalConfirmationNumber: rental.confirmation ?? null,
      },
      order: {
        orderKey: rental.key,
        active: !isCancelled(rental),
        details: ['Automatic transmission', 'Air conditioning', 'Unlimited miles', className].map((description) => ({
          code: null,
          description,
        })),
        address: {
          lineOne: address1,
          lineTwo: address2,
          lineThree: null,
          countryCode,
          provinceState: stateCode,
          city,
          postalCode: null,
        },
        phoneNumbers: [{ number: phoneWork }],
        locations: [pickUp, dropOff].map((usageDate) => ({ description: address2, code: place, utcOffset: null, usageDate })),
        criteria: { supplierCode: company, vendorCode: company, currencyCode: 'USD' },
        customer: { ...person, homePhone: text(driver['phoneHome']) },
        thumbnailFileName: picture,
        // The company, its code and the category come before the model.
        productDescription: `${companies[company]} ${company} ${rental.category} ${modelName} or similar`,
        description: features(rental.category),
        terms: terms(rental),
        participants: [{ value: person }],
      },
      created: { date: null },
      charges: [charge('AddOnsPrice', list), charge('Tax', taxes), charge('AddOnsFee', fees, atDesk ? 'ExternalChargeable' : undefined)],
    },
  };
}
