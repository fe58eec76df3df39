import { TravelCommerceAction } from '../api/order-codes';
import { carInCart } from './car-items';

const { Create, Cancel, None } = TravelCommerceAction;
const car = (key: string, orderItemCommitAction: TravelCommerceAction, more = {}) => ({
  key,
  itemTypeCode: 'CAR',
  orderItemCommitAction,
  ...more,
});
const [paid, added] = [car('paid', None), car('added', Create)];

it.each([
  ['the new car before the paid one', [paid, added], undefined, 'added'],
  ['the paid car', [paid], undefined, 'paid'],
  ['none when the paid one is taken out', [paid], paid, undefined],
  ['the new car in its place', [paid, added], paid, 'added'],
  [
    'no cancelled car',
    [car('a', Cancel), car('b', None, { cancelledDate: '2025-03-02' }), { key: 'c', itemTypeCode: 'HTL' }],
    undefined,
    undefined,
  ],
])('has in the cart %s', (_, orderItemList, marked, key) => {
  expect(carInCart({ orderItemList }, marked)?.key).toBe(key);
});
