import { aboard, aBooking, aJourney, aSegment } from '../../../testing/bookings';
import { AddOnStatus, AddOnType } from '../../core/model/wire-enums';
import { TravelCommerceAction } from '../api/order-codes';
import { carInCart, isCarTakenBack } from './car-items';

const { Create, Cancel, None } = TravelCommerceAction;
const car = (key: string, orderItemCommitAction: TravelCommerceAction, more = {}) => ({
  key,
  itemTypeCode: 'CAR',
  orderItemCommitAction,
  ...more,
});
const [paid, added] = [car('paid', None), car('added', Create)];

it.each([
  ['the new car rather than the paid one', [paid, added], undefined, 'added'],
  ['the paid car', [paid], undefined, 'paid'],
  ['no car when the paid one was removed', [paid], paid, undefined],
  ['the new car when it replaces the paid one', [paid, added], paid, 'added'],
  [
    'no cancelled car',
    [car('a', Cancel), car('b', None, { cancelledDate: '2025-03-02' }), { key: 'c', itemTypeCode: 'HTL' }],
    undefined,
    undefined,
  ],
])('finds %s in the cart', (_, orderItemList, marked, key) => {
  expect(carInCart({ orderItemList }, marked)?.key).toBe(key);
});

const tripWith = (seat: string, ssrCodes: string[], hasCar = false) =>
  aBooking({
    guests: [{}],
    journeys: [
      aJourney({
        segments: [
          aSegment({
            passengerSegment: aboard({ seats: [{ unitDesignator: seat }], ssrs: ssrCodes.map((ssrCode) => ({ ssrCode })) } as object),
          }),
        ],
      }),
    ],
    addOns: hasCar ? [{ key: 'car', value: { type: AddOnType.Car, status: AddOnStatus.Active } }] : [],
  });

it.each([
  ['nothing is left of a change', tripWith('7A', ['COB', 'WCHR']), true],
  ['a free seat is still to be committed', tripWith('8A', ['COB', 'WCHR']), false],
  ['a free service is still to be committed', tripWith('7A', ['COB']), false],
  ['the car is still there', tripWith('7A', ['COB', 'WCHR'], true), false],
])('knows after the removal of a new car whether %s', (_, now, isAsBooked) => {
  expect(isCarTakenBack(tripWith('7A', ['COB', 'WCHR'], true), now, tripWith('7A', ['WCHR', 'COB']))).toBe(isAsBooked);
});
