/*
 * Checks that the checkbox tree and the list of assistance codes match exactly.
 */
import { ASSISTANCE_SSR_CODES } from '../../core/model/booking/ssr-codes';
import { ASSISTANCE_OPTIONS, codesOf } from './assistance-options';

it('has a box for every kind of assistance', () => {
  expect(ASSISTANCE_OPTIONS.flatMap(codesOf).sort()).toEqual([...ASSISTANCE_SSR_CODES].sort());
});
