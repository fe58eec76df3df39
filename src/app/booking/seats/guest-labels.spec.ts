import { buildGuestSelectItems } from './guest-labels';

const guest = (fullName: string, passengerTypeCode = 'ADT') => {
  const [first, last] = fullName.split(' ');
  return { name: { first, last }, passengerTypeCode };
};

it.each([
  [
    ['Ada Kline', 'Ada Kline', 'Ben Kline'],
    ['Ada Kline', 'Ada Kline 2', 'Ben Kline'],
  ],
  [
    ['Adult Guest', 'Adult Guest', 'Child Guest'],
    ['Adult Guest', 'Adult Guest 2', 'Child Guest'],
  ],
  [
    ['Ada Kline', 'Child Guest', 'Adult Guest'],
    ['Ada Kline', 'Child Guest', 'Adult Guest 2'],
  ],
])('labels %j as %j', (names, labels) => expect(buildGuestSelectItems(names.map((name) => guest(name)))).toEqual(labels));
