import type { OnInit } from '@angular/core';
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
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { AbstractControl } from '@angular/forms';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import type { MaskitoOptions } from '@maskito/core';
import { maskitoTransform } from '@maskito/core';
import type { CountryCode } from 'libphonenumber-js';
import {
  getCountries,
  getCountryCallingCode,
  getExampleNumber,
  isSupportedCountry,
  isValidPhoneNumber,
  parsePhoneNumberFromString,
  validatePhoneNumberLength,
} from 'libphonenumber-js';
import examples from 'libphonenumber-js/examples.mobile.json';
import { normalizePhoneNumber } from '../../core/model/forms/contact-rules';
import type { Country } from '../../core/model/resources';
import { createControlValidation } from '../../ui/form-field/control-validation';
import { errorTexts } from '../../ui/form-field/error-texts';
import { MasterInput } from '../../ui/form-input/master-input';
import type { MasterSelectItem } from '../../ui/form-input/master-select';
import { MasterSelect } from '../../ui/form-input/master-select';

/** A country in the list, with what stands before its numbers. */
export interface PhoneCountryOption extends MasterSelectItem {
  countryCode: CountryCode;
  countryCallingCode: string;
  countryName: string;
}

let count = 0;

/** Asks for a phone number: the country, and the number as people write it there. It joins the page's form as `phoneNumber`. */
@Component({
  selector: 'shared-phone-number-input',
  imports: [MaskitoDirective, MasterInput, MasterSelect, ReactiveFormsModule],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './phone-number-input.html',
})
export class PhoneNumberInput implements OnInit {
  readonly parentForm = input<FormGroup>();
  readonly countries = input.required<readonly Country[]>();
  /** The number to start with, read once: the digits of calling code and national number. */
  readonly phoneNumber = input({ countryCode: '', nationalNumber: '' });
  readonly required = input(false, { transform: booleanAttribute });
  /** Takes any number of a possible length. */
  readonly optionalField = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly asteriskOnLabel = input(false, { transform: booleanAttribute });
  readonly optionalOnLabel = input(true, { transform: booleanAttribute });
  readonly ariaDescribedBy = input<string | null>(null);
  readonly searchable = input(false, { transform: booleanAttribute });

  private readonly masked = viewChild(MaskitoDirective);
  private readonly start = computed(() => untracked(() => parseStart(this.phoneNumber())));
  protected readonly country = linkedSignal<CountryCode>(() => this.start()?.country ?? 'US');
  protected readonly callingCode = computed(() => getCountryCallingCode(this.country()));
  protected readonly example = computed(() => getExampleNumber(this.country(), examples)?.formatNational() ?? '');
  protected readonly mask = computed<MaskitoOptions>(() => ({ mask: [...this.example()].map((sign) => (/\d/.test(sign) ? /\d/ : sign)) }));
  protected readonly options = computed(() => this.countries().flatMap(toOption));
  protected readonly chosen = computed(() => this.options().find(({ countryCode }) => countryCode === this.country()));
  protected readonly label = computed(() => {
    if (this.required()) return `Phone Number${this.asteriskOnLabel() ? '*' : ''}`;
    return `Phone Number${this.optionalOnLabel() ? ' (Optional)' : ''}`;
  });

  protected readonly group = computed(() => untracked(() => this.createGroup()));
  protected readonly number = computed(() => this.group().controls.nationalNumber);
  private readonly lifetime = inject(DestroyRef);
  private readonly validation = computed(() => createControlValidation({ control: this.number() }, this.lifetime));
  protected readonly error = computed(() => {
    const { showErrors, controlErrors } = this.validation();
    const [text] = showErrors() ? errorTexts(controlErrors(), {}) : [];
    return text && `${this.asteriskOnLabel() ? '' : '*'}${text}`;
  });

  protected readonly inputId = `phone-input-${count++}`;
  protected readonly errorId = `${this.inputId}-error`;
  protected readonly describedBy = computed(() => [this.ariaDescribedBy(), this.error() && this.errorId].filter(Boolean).join(' ') || null);

  constructor() {
    effect(() => {
      const group = this.group();
      if (this.disabled()) group.disable();
      else if (group.disabled) group.enable();
    });
  }

  ngOnInit() {
    this.validation().init();
    // A stored number that has become wrong says so at once.
    if (this.start()) this.group().markAllAsTouched();
    const { valueChanges } = this.group().controls.countryCallingCode;
    valueChanges.pipe(takeUntilDestroyed(this.lifetime)).subscribe((code) => this.followCallingCode(code));
    this.parentForm()?.setControl('phoneNumber', this.group());
  }

  protected chooseCountry(option: unknown) {
    this.show((option as PhoneCountryOption).countryCode, this.number().value);
  }

  /** A whole number on the clipboard may bring its own country. */
  protected paste(event: ClipboardEvent) {
    const pasted = parsePhoneNumberFromString(event.clipboardData?.getData('text') ?? '', this.country());
    if (!pasted?.country) return;
    event.preventDefault();
    this.show(pasted.country, pasted.nationalNumber);
  }

  private show(country: CountryCode, number: string) {
    this.setCountry(country);
    const { countryCallingCode, nationalNumber } = this.group().controls;
    countryCallingCode.setValue(this.callingCode());
    nationalNumber.setValue(this.fit(number));
    this.group().markAsDirty();
  }

  /** A page that fills in a number, or starts its form anew, changes the code behind the country shown. */
  private followCallingCode(code: string) {
    const digits = code.replace(/\D/g, '');
    if (digits === this.callingCode()) return;
    const first = this.start()?.country ?? 'US';
    const offered = this.options().map(({ countryCode }) => countryCode);
    const country = [first, ...offered, ...getCountries()].find((each) => getCountryCallingCode(each) === digits);
    if (country) this.setCountry(country);
  }

  private setCountry(country: CountryCode) {
    this.country.set(country);
    // The text box fits what is written to it, and would still do so by the mask of the country before.
    this.masked()?.options.set(this.mask());
  }

  /** The mask reads only what is typed; everything else is fitted here. */
  private fit(number: string) {
    return maskitoTransform(number.replace(/\D/g, ''), this.mask());
  }

  private createGroup() {
    const start = this.start();
    const rules = this.required() ? [Validators.required] : [];
    const controls = {
      countryCallingCode: new FormControl<string>(start?.countryCallingCode ?? '1', { nonNullable: true, validators: rules }),
      nationalNumber: new FormControl(start ? this.fit(start.nationalNumber) : '', { nonNullable: true, validators: rules }),
    };
    controls.nationalNumber.addValidators(({ value }: AbstractControl<string>) =>
      this.isRight(controls.countryCallingCode.value, value) ? null : { phoneNumber: true },
    );
    controls.nationalNumber.updateValueAndValidity();
    const errors = () => ({ ...controls.countryCallingCode.errors, ...controls.nationalNumber.errors });
    return new FormGroup(controls, () => (Object.keys(errors()).length ? errors() : null));
  }

  private isRight(callingCode: string, number: string) {
    if (!callingCode || !number) return true;
    const text = `+${callingCode} ${number}`.replace('++', '+');
    return this.optionalField() ? !validatePhoneNumberLength(text, this.country()) : isValidPhoneNumber(text, this.country());
  }
}

/** Without a calling code, ten digits are a number of the United States or Canada; profiles write "+1" for the code. */
function parseStart({ countryCode, nationalNumber }: { countryCode: string; nationalNumber: string }) {
  const text = countryCode ? `+${countryCode}${nationalNumber}`.replace('++', '+') : nationalNumber;
  return parsePhoneNumberFromString(normalizePhoneNumber(text));
}

function toOption({ countryCode, name }: Country): PhoneCountryOption[] {
  if (!isSupportedCountry(countryCode)) return [];
  const countryCallingCode = getCountryCallingCode(countryCode);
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
