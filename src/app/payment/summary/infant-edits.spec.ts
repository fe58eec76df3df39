import { aBooking } from '../../../testing/bookings';
import { getInfantEdits } from './infant-edits';

it('names the lap infants that a change adds or removes, but not those that stay', () => {
  const infant = (first: string) => ({ infant: { name: { first, last: 'Sato' } } });
  const before = aBooking({ guests: [infant('Yui'), infant('Ren'), {}] });
  const after = aBooking({ guests: [{}, infant('Ren'), infant('Mia')] });
  expect(getInfantEdits(before, after)).toEqual([
    { name: 'Mia Sato', text: 'Lap infant added' },
    { name: 'Yui Sato', text: 'Lap infant removed' },
  ]);
});
