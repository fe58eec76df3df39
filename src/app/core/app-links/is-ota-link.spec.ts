/*
 * Checks that a link counts as an agency's only with a complete trip, a source, and either one
 * product or one for each direction.
 */
import { isOTALink } from './is-ota-link';

/**
 * Lacks `sourceOrganization` on purpose, so the case that doesn't add it must fail.
 */
const trip = { origin: 'BOS', destination: 'SAN', beginDate: '2027-06-11', outbound: 'key', passengers: '2' };

it.each([
  [{ ...trip, sourceOrganization: 'KAYAK', product: 'EZ' }, true],
  [{ ...trip, sourceOrganization: 'KAYAK', outboundProduct: 'EZ', returnProduct: 'BZ' }, true],
  [{ ...trip, sourceOrganization: 'KAYAK', outboundProduct: 'EZ' }, false],
  [{ ...trip, product: 'EZ' }, false],
  [{ ...trip, sourceOrganization: 'KAYAK', product: 'EZ', passengers: '' }, false],
])('recognises %j as an agency’s link: %s', (params, expected) => {
  expect(isOTALink(params)).toBe(expected);
});
