import type { ValidatorFn } from '@angular/forms';
import { FormControl, Validators } from '@angular/forms';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import { notBlank } from '../../core/model/forms/field-rule';
import { errorTexts } from './error-texts';

const {
  adultAge,
  containsEmojiValidator,
  containsNoNumberOrSpecialCharacterValidator,
  containsNoSpecialCharacterForAddressesValidator,
  date,
  startsWithLetterValidator,
  streetAddressOnly,
} = CustomValidators;
const name = [
  startsWithLetterValidator,
  containsEmojiValidator,
  containsNoNumberOrSpecialCharacterValidator,
  Validators.required,
  notBlank,
];
const birthday = [adultAge('2030-03-05'), date];
const street = [containsNoSpecialCharacterForAddressesValidator, streetAddressOnly];

it.each<[string, ValidatorFn[], string]>([
  ['', name, 'This field is required'],
  ['  ', name, 'This field is required'],
  ['7😀', name, 'Name must not include an emoji'],
  ['7', name, 'Names cannot contain numbers or special characters (except hyphens).'],
  ['-Ann', name, 'Please begin with a letter from A to Z'],
  ['13/45/1990', birthday, 'Please enter a valid date formatted as MM/DD/YYYY'],
  ['24 Harbor Street, Boston', street, 'Please enter a valid address. Do not put the city or state in this line'],
])('shows only the most helpful error for "%s"', (value, rules, text) => {
  expect(errorTexts(new FormControl(value, rules).errors, {})).toEqual([text]);
});
