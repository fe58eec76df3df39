import { FormControl, Validators } from '@angular/forms';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import { notBlank } from '../../core/model/forms/field-rule';
import { errorTexts } from './error-texts';

it.each([
  ['', ['This field is required']],
  ['  ', ['This field is required']],
  ['7😀', ['Name must start with a character', 'Name must not include an emoji']],
])('says about "%s" only what the traveller has to mend', (value, texts) => {
  const { startsWithLetterValidator, containsEmojiValidator } = CustomValidators;
  const name = new FormControl(value, [startsWithLetterValidator, containsEmojiValidator, Validators.required, notBlank]);
  expect(errorTexts(name.errors, {})).toEqual(texts);
});
