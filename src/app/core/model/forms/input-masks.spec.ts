import { Maskito, maskitoTransform } from '@maskito/core';
import { typeKeys } from '../../../../testing/type-keys';
import { InputMasks, PhoneMasks } from './input-masks';

it.each([
  [InputMasks.creditCardTextMask, 'XXXXXXXXXXXX1111', 'XXXX-XXXX-XXXX-1111'],
  [InputMasks.americanExpressSpacesTextMask, '378282246310005', '3782 822463 10005'],
  [InputMasks.expirationDateTextMask, '0227', '02/27'],
  [InputMasks.canadianPostalCodeMask, 'K1A 0B1', 'K1A-0B1'],
  [InputMasks.zipCodeMask, '123456789', '12345-6789'],
  [PhoneMasks.domestic, '2015550123', '(201) 555-0123'],
  [PhoneMasks.international, '12015550123', '+1 201 555 0123'],
  [PhoneMasks.worldwide, '+1 (201) 555-0123', '+1 201 555 0123'],
  [PhoneMasks.worldwide, '201.555.0123', '(201) 555-0123'],
  [PhoneMasks.worldwide, '+44 7911 123456', '+447911123456'],
  [PhoneMasks.worldwide, '447911123456', '+447911123456'],
])('formats typed text (%#)', (mask, typed, shown) => {
  expect(maskitoTransform(typed, mask)).toBe(shown);
  const input = document.body.appendChild(document.createElement('input'));
  const masked = new Maskito(input, mask);
  typeKeys(input, typed);
  expect(input.value, 'typed key by key').toBe(shown);
  masked.destroy();
  input.remove();
});
