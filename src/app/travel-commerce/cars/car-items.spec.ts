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
