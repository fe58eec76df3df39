import type { Call, Service, Wire } from '../kernel/call';
import { Page, Status } from '../kernel/call';
import type { Driver, Order, Rental } from '../world/rental-cars';
import { areBadDates, emptyOrder, offersFor } from '../world/rental-cars';
import { rentalHabits } from '../world/special-cases';
import { carPicture } from './car-picture';
import { deskOf, keyOf, offerForm, orderForm, readKey, stops } from './rental-forms';
import { sessionOf } from './session-of';

const refuse = (code: string, message: string, status = 400) => new Status(status, { errors: [{ code, message }] });

/** The session's order, which is empty at first. */
const orderOf = (call: Call): Order => (sessionOf(call).order ??= emptyOrder());

const pictureOf = ({ address }: Call, category: string) => `${address}/gateway/tc/external/api/tc/pictures/${category}.svg`;

function rentalOf(call: Call): Rental {
  const rental = orderOf(call).rentals.find(({ key }) => key === call.params['key']);
  if (!rental) throw refuse('ItemNotFound', 'The order has no such item.', 404);
  return rental;
}

function available(call: Call) {
  const [request] = call.body['requestList'] as Wire[];
  const [from, to] = request.locationAvailabilityList;
  const stay = { place: from.locationCode, pickUp: from.usageDate, dropOff: to.usageDate };
  if (areBadDates(stay)) throw refuse('InvalidDates', 'The dates are not acceptable.');
  const offers = offersFor(stay);
  return {
    data: {
      responseListList: [
        {
          resultInfoList: [{ statusCode: offers.length ? 'OK' : 'NOVEN' }],
          itemList: offers.map((offer) => offerForm(offer, pictureOf(call, offer.category))),
        },
      ],
    },
  };
}

/** Quotes a car. Only the last car that a session quoted can be added to its order. */
function quote(call: Call) {
  const [request] = call.body['requestList'] as Wire[];
  const offer = readKey(request.itemAvailabilityKey);
  if (request.skuAvailabilityToken !== `${keyOf(offer)}-token`) throw refuse('ItemNotAvailable', 'The car is gone.');
  const key = crypto.randomUUID();
  sessionOf(call).quotedRental = { ...offer, key, priceTimes: rentalHabits[offer.category]?.priceTimes };
  return { data: { itemQuoteList: [{ key, locationAvailabilityList: stops(offer), itemQuoteAddress: deskOf(offer) }] } };
}

function addItem(call: Call) {
  const session = sessionOf(call);
  const { quotedRental } = session;
  if (!quotedRental) throw refuse('NoQuote', 'Nothing was quoted.');
  delete session.quotedRental;
  const driver: Driver = { key: crypto.randomUUID(), isPrimary: true };
  orderOf(call).rentals.push({ ...quotedRental, next: 'create', driver, picture: pictureOf(call, quotedRental.category) });
  return {};
}

function setDriver(call: Call) {
  const rental = rentalOf(call);
  const [driver] = call.body['orderItemParticipantList'] as Driver[];
  if (driver?.key !== rental.driver.key) throw refuse('ParticipantNotFound', 'The item has no such participant.');
  rental.driver = driver;
  return {};
}

function removeItem(call: Call) {
  const gone = rentalOf(call);
  const order = orderOf(call);
  order.rentals = order.rentals.filter((rental) => rental !== gone);
  return {};
}

const extra = (personalizationCode: string, description: string, amount: number) => ({
  description,
  skuPersonalizationAvailabilityList: [{ personalizationCode, basePrice: { amount } }],
});

const extras = [
  extra('0-13', 'GPS navigation unit', 12.99),
  extra('0-109', 'One more driver', 13),
  extra('0-7', 'Ski rack', 18),
  extra('0-110', 'Help on the road', 6.99),
];

/** The rental cars in a committed booking, by the driver's name. */
function findOrder(call: Call) {
  const { ExternalRecordLocator: locator, FirstName: first, LastName: last, StoreToSession: storesIt } = call.query;
  const rentals = call.world.bookings
    .find(locator)
    ?.rentals?.filter(({ driver }) => driver['firstName'] === first && driver['lastName'] === last);
  if (!rentals?.length) throw refuse('OrderNotFound', 'There is no such order.', 404);
  const order = structuredClone({ rentals, customer: { firstName: first, lastName: last } });
  if (storesIt === 'true') sessionOf(call).order = order;
  return { data: orderForm(order) };
}

/** Rental cars to go with the flights. Each session has its own order. */
export const travelCommerce: Service = {
  path: 'gateway/tc/external/api/tc',
  rest: {
    'GET v1/order': (call) => ({ data: orderForm(orderOf(call)) }),
    'POST v1/order/initialize': (call) => ({ data: orderForm((sessionOf(call).order = emptyOrder())) }),
    'PUT v1/order/booking/sync': () => ({}),
    'POST v1/items/available': available,
    'POST v1/items/quote': quote,
    'PUT v1/order/items': addItem,
    'PUT v1/order/items/:key/participants': setDriver,
    'DELETE v1/order/items/:key': removeItem,
    'PUT v1/order/customer': (call) => {
      orderOf(call).customer = call.body;
      return {};
    },
    'POST v1/order/personalizations': ({ body }) => ({ data: (body['orderItemKeys'] as string[]).map(() => extras) }),
    'PUT v1/order/parameters': () => ({}),
    'GET v1/order/validation': () => ({ data: {} }),
    'GET v1/orders/singleton': findOrder,
    'GET pictures/:name': ({ params }) => {
      const picture = carPicture(params['name']!.replace(/\.svg$/, ''));
      if (!picture) throw new Status(404, { error: 'Unknown picture.' });
      return new Page(picture, 'svg', false, { 'Cache-Control': 'max-age=3600' });
    },
  },
};
