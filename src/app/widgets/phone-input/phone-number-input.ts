/*
 * Keeps a phone field's country, its formatted text and a form group in step. A number kept in the
 * parent form, or else the initial one, is read into a country and digits, and a group built from
 * them joins that form. Later changes of the group go through settle, which reads the text, sets
 * the country and writes code and number back where they differ. The calling code, example and
 * layout all derive from the country, so it must be set before a number is formatted.
 */
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import type { MaskitoOptions } from '@maskito/core';
import { maskitoTransform } from '@maskito/core';
import type { CountryCode } from 'libphonenumber-js';
import {
  getCountryCallingCode,
  getExampleNumber,
  isSupportedCountry,
  isValidPhoneNumber,
  validatePhoneNumberLength,
} from 'libphonenumber-js';
import examples from 'libphonenumber-js/examples.mobile.json';
import { map, switchMap } from 'rxjs';
import { normalizePhoneNumber } from '../../core/model/forms/contact-rules';
import type { TypedPhone } from '../../core/model/forms/typed-phone';
import type { Country } from '../../core/model/resources';
import type { ControlValidation } from '../../ui/form-field/control-validation';
import { createControlValidation } from '../../ui/form-field/control-validation';
import { ErrorMessages } from '../../ui/form-field/error-messages';
import { errorTexts } from '../../ui/form-field/error-texts';
import { MasterInput } from '../../ui/form-input/master-input';
import type { MasterSelectItem } from '../../ui/form-input/master-select';
import { MasterSelect } from '../../ui/form-input/master-select';
import { autofillOf } from '../identity-fields/autofill';
import type { PhoneNumberParts } from './read-phone-number';
import { readPhoneNumber } from './read-phone-number';

/** A country in the list, with its calling code. */
export interface PhoneCountryOption extends MasterSelectItem {
  countryCode: CountryCode;
  countryCallingCode: string;
  countryName: string;
}

type PhoneGroup = FormGroup<Record<keyof TypedPhone, FormControl<string>>>;

/**
 * Numbers the fields so that their ids differ: phone-input-0, phone-input-1 and so on.
 */
let count = 0;

/** Asks for a phone number: the country, and the number in that country's usual format. Adds itself to the page's form as `phoneNumber`. */
@Component({
  selector: 'shared-phone-number-input',
  imports: [ErrorMessages, MaskitoDirective, MasterInput, MasterSelect, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', '(focusin)': 'isUnvisited.set(false)' },
  templateUrl: './phone-number-input.html',
})
export class PhoneNumberInput {
  readonly parentForm = input<FormGroup>();
  readonly countries = input.required<readonly Country[]>();
  /** The initial number, read only once: the digits of the calling code and of the national number. */
  readonly phoneNumber = input({ countryCode: '', nationalNumber: '' });
  readonly required = input(false, { transform: booleanAttribute });
  /** Accepts any number of a possible length. */
  readonly optionalField = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly asteriskOnLabel = input(false, { transform: booleanAttribute });
  readonly optionalOnLabel = input(true, { transform: booleanAttribute });
  readonly ariaDescribedBy = input<string | null>(null);
  readonly searchable = input(false, { transform: booleanAttribute });
  /** The person whose number the browser fills in, if the page is about several people. */
  readonly autofill = input('');

  /**
   * Runs again only for another form. If the initial number were tracked too, a new object from
   * the page would rebuild the group and discard what was typed.
   */
  private readonly start = computed(() => {
    const form = this.parentForm();
    return untracked(() => this.readStart(form));
  });
  /**
   * Can be set by a choice or by a typed number, and falls back to the starting country when the
   * form changes.
   */
  protected readonly country = linkedSignal<CountryCode>(() => this.start().country);
  protected readonly callingCode = computed(() => getCountryCallingCode(this.country()));
  protected readonly example = computed(() => exampleOf(this.country()));
  protected readonly options = computed(() => this.countries().flatMap(toOption));
  /**
   * Undefined if the list lacks the country, for example after +44 is typed and the airline
   * doesn't list Great Britain. The calling code still works then.
   */
  protected readonly chosen = computed(() => this.options().find(({ countryCode }) => countryCode === this.country()));
  protected readonly label = computed(() => {
    if (this.required()) return `Phone Number${this.asteriskOnLabel() ? '*' : ''}`;
    return `Phone Number${this.optionalOnLabel() ? ' (Optional)' : ''}`;
  });

  /** Formats the number while it is typed. */
  protected readonly mask: MaskitoOptions = {
    preprocessors: [
      ({ elementState, data }) => {
        if (!data.includes('+')) return { elementState, data };
        // A complete number replaces the existing one.
        if (data.length > 1) return { elementState: { value: '', selection: [0, 0] }, data };
        // Ignores a "+" before existing digits, which would turn them into another country's code.
        const { value, selection } = elementState;
        // Looks only at digits outside the selection. With the caret before (791) 112-3456 the "+"
        // is dropped, but with the whole text selected it is accepted.
        return { elementState, data: /\d/.test(value.slice(0, selection[0]) + value.slice(selection[1])) ? '' : data };
      },
    ],
    // After a "+" the country is still unknown, so any digits may follow without spaces. Once the
    // calling code is recognised, the text loses its "+" and gets the country's layout.
    mask: ({ value }) => (value.startsWith('+') ? /^\+\d*$/ : layoutOf(this.example())),
  };

  /**
   * Building the group reads further signals, such as required and the example. Tracking them
   * would replace the group, and the typed number with it, when the country changes.
   */
  protected readonly group = computed(() => {
    const start = this.start();
    return untracked(() => this.createGroup(start));
  });
  protected readonly number = computed(() => this.group().controls.nationalNumber);
  private readonly validation: ControlValidation;
  protected readonly isUnvisited = signal(true);
  protected readonly error = computed(() => {
    const { showErrors, controlErrors } = this.validation;
    const [text] = showErrors() ? errorTexts(controlErrors(), {}) : [];
    return text;
  });

  protected readonly autofillOf = autofillOf;
  protected readonly inputId = `phone-input-${count++}`;
  protected readonly errorId = `${this.inputId}-error`;
  /**
   * Refers to the error only while there is one. Null instead of an empty text stands for no
   * description.
   */
  protected readonly describedBy = computed(() => [this.ariaDescribedBy(), this.error() && this.errorId].filter(Boolean).join(' ') || null);

  constructor() {
    const { number } = this;
    // A getter, because the control is a different one after the form changes.
    const binding = {
      get control() {
        return number();
      },
    };
    this.validation = createControlValidation(binding, inject(DestroyRef));
    // Listens to the current group only. It passes on the group instead of its value, because
    // settle writes to the controls.
    toObservable(this.group)
      .pipe(
        switchMap((group) => group.valueChanges.pipe(map(() => group))),
        takeUntilDestroyed(),
      )
      .subscribe((group) => this.settle(group));
    // The cleanup runs before the next form or group is joined and when the field is destroyed, so
    // the earlier form gets its own control back first.
    effect((onCleanup) => {
      const [form, group] = [this.parentForm(), this.group()];
      untracked(() => onCleanup(this.join(form, group)));
    });
    effect(() => {
      const group = this.group();
      // Enabling emits a value change, so a group that is already enabled is left alone.
      if (this.disabled()) group.disable();
      else if (group.disabled) group.enable();
    });
  }

  protected chooseCountry(option: unknown) {
    const { countryCode } = option as PhoneCountryOption;
    // Must come before the number is shown again, since both the calling code and the layout
    // follow from the country.
    this.country.set(countryCode);
    this.show(this.number().value);
    // Setting values in code doesn't mark a control as changed, so a choice by the traveller has
    // to do it here.
    this.group().markAsDirty();
  }

  /** Replaces the form's own phone number while this field exists. Afterwards, puts it back with the typed number. */
  private join(form: FormGroup | undefined, group: PhoneGroup) {
    const former = form?.get('phoneNumber');
    this.validation.init();
    form?.setControl('phoneNumber', group);
    return () => {
      // If the control was replaced in the meantime, the newer one stays.
      if (!form || form.get('phoneNumber') !== group) return;
      if (!former) return form.removeControl('phoneNumber');
      // The raw value includes disabled controls. The silent reset is followed by setControl, so
      // the form reports the change once the old control is in place.
      former.reset(group.getRawValue(), { emitEvent: false });
      form.setControl('phoneNumber', former);
    };
  }

  /** Reads any change in the same way, whether it comes from the traveller or from the page. */
  private settle({ controls: { countryCallingCode, nationalNumber } }: PhoneGroup) {
    const code = countryCallingCode.value.replace(/\D/g, '');
    // A code that differs from the chosen country's was set by the page: 30 with 6912345678, while
    // US is chosen, is read as +306912345678. Text with its own "+" already names its code and
    // takes precedence.
    const isOfOtherCountry = !!code && code !== this.callingCode() && !nationalNumber.value.startsWith('+');
    const { country, digits } = readPhoneNumber(
      isOfOtherCountry ? `+${code}${nationalNumber.value}` : nationalNumber.value,
      this.country(),
    );
    // Compares digits only, so spaces and brackets don't count. For "1 201 555 0123" the reader
    // returns 2015550123, and the extra 1 makes the field be rewritten.
    const isOther = country !== this.country() || digits !== digitsIn(nationalNumber.value);
    this.country.set(country);
    // Showing the number emits a change that leads back here. Nothing is written once the digits
    // and the code agree, which ends the loop.
    if (isOther || countryCallingCode.value !== this.callingCode()) this.show(digits);
  }

  private show(number: string) {
    const { countryCallingCode, nationalNumber } = this.group().controls;
    // Written silently and first, because the number's validator reads this code, and listeners
    // should see both values together.
    countryCallingCode.setValue(this.callingCode(), { emitEvent: false });
    nationalNumber.setValue(this.fit(number));
  }

  /**
   * Removes the old spacing before applying the current layout: with US chosen, 3055550123 becomes
   * (305) 555-0123.
   */
  private fit(number: string) {
    return maskitoTransform(digitsIn(number), this.mask);
  }

  /** If the form already has a number, for example because the field is shown again, that number stays. */
  private readStart(form: FormGroup | undefined) {
    const kept = form?.get('phoneNumber')?.value as Partial<TypedPhone> | null | undefined;
    const { countryCode, nationalNumber } = this.phoneNumber();
    // Takes code and number as a pair, so a kept number is never joined with the initial calling
    // code.
    const [code, number] = kept?.nationalNumber ? [kept.countryCallingCode, kept.nationalNumber] : [countryCode, nationalNumber];
    const calling = (code ?? '').replace(/\D/g, '');
    // Code 30 and 6912345678 become +306912345678, which gives Greece. Code 1 without a number
    // becomes "+1" and still gives the United States.
    return readPhoneNumber(calling ? `+${calling}${number}` : normalizePhoneNumber(number), 'US');
  }

  private createGroup({ country, digits }: PhoneNumberParts): PhoneGroup {
    const rules = this.required() ? [Validators.required] : [];
    const controls = {
      countryCallingCode: new FormControl<string>(getCountryCallingCode(country), { nonNullable: true, validators: rules }),
      nationalNumber: new FormControl(this.fit(digits), { nonNullable: true, validators: rules }),
    };
    // Added once both controls exist, because the rule for the number also reads the calling code.
    controls.nationalNumber.addValidators(({ value }: AbstractControl<string>) =>
      this.isRight(controls.countryCallingCode.value, value) ? null : { phoneNumber: true },
    );
    // Adding a validator doesn't run it, so a stored number would otherwise count as valid until
    // its first change.
    controls.nationalNumber.updateValueAndValidity();
    const errors = () => ({ ...controls.countryCallingCode.errors, ...controls.nationalNumber.errors });
    // Repeats the errors of both controls on the group. It must return null when there are none,
    // since even an empty object would make the group invalid.
    const group = new FormGroup(controls, () => (Object.keys(errors()).length ? errors() : null));
    // Shows at once if a stored number is no longer valid.
    if (digits) group.markAllAsTouched();
    return group;
  }

  /**
   * Leaves an empty number to the required rule. Text that still starts with "+", such as "+4",
   * has no known country yet and is wrong.
   */
  private isRight(callingCode: string, number: string) {
    if (!callingCode || !number) return true;
    if (number.startsWith('+')) return false;
    const text = `+${callingCode} ${number}`;
    // The length check returns undefined for a possible length and a reason otherwise, hence the
    // negation. (555) 555-5555 passes it but fails the stricter check.
    return this.optionalField() ? !validatePhoneNumberLength(text, this.country()) : isValidPhoneNumber(text, this.country());
  }
}

/**
 * Keeps the "+", which tells a number with a calling code from one without: "+44 7" becomes
 * "+447".
 */
const digitsIn = (text: string | undefined) => (text ?? '').replace(/[^\d+]/g, '');

/** An example number as people write it after the calling code, without the 0 that is dialled only within the country. */
function exampleOf(country: CountryCode) {
  const example = getExampleNumber(country, examples);
  // Without an example, the layout consists of plain digits.
  if (!example) return '';
  const national = example.formatNational();
  // (201) 555-0123 has no extra digits and stays as it is. In 07911 123456 the 0 is extra, so the
  // international form is used without its code: 7911 123456.
  return digitsIn(national) === example.nationalNumber ? national : example.formatInternational().replace(/^\+\d+ /, '');
}

/** Spaces and brackets as in the example. Many countries also have longer numbers, so more digits may follow. */
const layoutOf = (example: string) => [...example, ...'0'.repeat(15)].map((sign) => (/\d/.test(sign) ? /\d/ : sign));

/**
 * Returns a list so that flatMap can drop a country the library doesn't know, for which the
 * calling code can't be looked up.
 */
function toOption({ countryCode, name }: Country): PhoneCountryOption[] {
  if (!isSupportedCountry(countryCode)) return [];
  const countryCallingCode = getCountryCallingCode(countryCode);
  // Keeps the part before the first comma, so "Korea, Republic of" would become "Korea".
  const countryName = name.split(',')[0]!;
  return [
    {
      countryCode,
      countryCallingCode,
      countryName,
      _selectValue: countryCallingCode,
      _selectLabel: countryCode,
      _selectDescription: `${countryName} +${countryCallingCode}`,
    },
  ];
}
