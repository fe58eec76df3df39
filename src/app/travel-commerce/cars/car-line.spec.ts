import { getCarLineItemDetails, getCarLineItemTitle } from './car-line';

const rental = (pickUp: string, dropOff: string) => ({
  itemTypeCode: 'CAR',
  itemId: 'ZD|FCAR',
  providerCode: 'ZD',
  orderItemLocationList: [{ usageDate: pickUp }, { usageDate: dropOff }],
});

describe.each(['America/New_York', 'Asia/Tokyo'])('on a device in %s', (zone) => {
  beforeEach(() => vi.stubEnv('TZ', zone));

  it.each([
    ['2025-03-08T10:00:00', '2025-03-11T10:00:00', '3 days'],
    ['2025-03-08T10:00:00', '2025-03-11T10:30:00', '4 days'],
    ['2025-03-08T10:00:00', '2025-03-09T10:00:00', '1 day'],
  ])('counts every started day from %s to %s: %s', (pickUp, dropOff, days) => {
    expect(getCarLineItemTitle(rental(pickUp, dropOff))).toBe(`Full Size Car from Budget, ${days}`);
  });

  it('shows when the car is picked up and dropped off', () => {
    expect(getCarLineItemDetails(rental('2025-03-02T14:30:00', '2025-03-05T09:00:00'))).toEqual([
      'Pick-Up: 03/02/2025 @ 2:30 PM',
      'Drop-Off: 03/05/2025 @ 9:00 AM',
    ]);
  });
});

it('names an item that isn’t a car', () => {
  expect(getCarLineItemTitle({ itemTypeCode: 'INS' })).toBe('Travel Insurance');
  expect(getCarLineItemDetails({ itemTypeCode: 'INS' })).toEqual([]);
});
