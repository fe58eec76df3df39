import { between } from './seed';

const travellers = [
  { first: 'Ada', last: 'Moss' },
  { first: 'Jonas', last: 'Reyes' },
  { first: 'Wei', last: 'Tan' },
];

/** Up to three guests who are waiting for a seat on a leg. The first has just got one, the second is waiting at the gate. */
export const standbyGuests = (legKey: string) =>
  travellers
    .slice(0, Math.floor(between(0, 4, 'standby', legKey)))
    .map((guest, i) => ({ ...guest, seat: i ? null : '14C', checkedIn: i < 2 }));
