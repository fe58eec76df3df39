/*
 * Builds a form from the address info that the parent passes in, adapts the postal code rule to
 * the selected country, and emits the trimmed address. A new info value replaces the whole form
 * group and resets both the second-line flag and the remembered suggestion. That suggestion is
 * kept beside the form; on submission it is compared with the typed texts to find the state and
 * the analytics name. Saving itself is left to the parent, which reports a running save through
 * busy.
 */
import type { ElementRef } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, effect, input, linkedSignal, output, viewChild } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { switchMap } from 'rxjs';
import type { PassengerAddress } from '../../core/model/booking/booking';
import { ADDRESS_FIELD_RULES, getPostalLabel, getPostalPlaceholder } from '../../core/model/forms/address-fields';
import { notBlank } from '../../core/model/forms/field-rule';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { TextInput } from '../../ui/form-field/text-input';
import { DestinationAddress } from '../../ui/icons/destination-address';
import type { CountryOption } from '../travel-info/country-options';
import { CountrySelect } from '../travel-info/country-select';
import { isInvalid } from '../travel-info/is-invalid';
import type { PaxName } from '../travel-info/travel-info';
import type { AfterSave } from '../travel-info/travel-step';
import { TravelStepButtons } from '../travel-info/travel-step-buttons';
import { AddressSearchField } from './address-search-field';
import type { AddressSuggestion } from './address-search-service';
import { addressProviderDetail } from './address-search-service';
import type { ChosenAddress } from './address-state';
import { currentProvinceState, isStillChosen } from './address-state';
import type { DestinationAddressDetails } from './destination-address-writes';

export interface DestinationAddressInfo {
  destinationAddress: PassengerAddress;
  paxName: PaxName;
  /** Null when there is only one guest. */
  allGuests: boolean | null;
}

export interface SavedAddress {
  address: DestinationAddressDetails;
  allGuests: boolean;
  /** How the address was found, for analytics. */
  foundBy: string;
  /**
   * Passed on unchanged, so that the parent's save knows how to go on afterwards.
   */
  then: AfterSave;
}

/**
 * Validators.required alone accepts a text made only of spaces, which sendOff would then trim to
 * nothing.
 */
const REQUIRED = [Validators.required, notBlank];

/** Asks for the address where a guest will stay first. */
@Component({
  selector: 'shared-destination-address-form',
  imports: [
    AddressSearchField,
    CheckboxInput,
    CountrySelect,
    DestinationAddress,
    FieldLabel,
    FormField,
    Hyperlink,
    ReactiveFormsModule,
    TextInput,
    TravelStepButtons,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './destination-address-form.html',
})
export class DestinationAddressForm {
  readonly destinationAddressInfo = input.required<DestinationAddressInfo>();
  readonly countries = input.required<readonly CountryOption[]>();
  readonly busy = input<AfterSave | null>(null);

  readonly save = output<SavedAddress>();

  private readonly secondLine = viewChild<ElementRef<HTMLElement>>('secondLine');

  protected readonly formLabel = computed(() => {
    const { first, last } = this.destinationAddressInfo().paxName;
    return `${first} ${last} destination address`;
  });
  /**
   * Reads no signal except destinationAddressInfo. A further one would rebuild the group on each
   * of its changes and lose what the guest has typed.
   */
  protected readonly destinationAddressForm = computed(() => {
    const { destinationAddress: stored, allGuests } = this.destinationAddressInfo();
    const control = (value: string | null | undefined, isRequired = true) =>
      new FormControl(value ?? '', { nonNullable: true, validators: isRequired ? REQUIRED : [] });
    // The postal code starts without a rule because the effect in the constructor sets it for the
    // country. For a single guest allGuests is null and becomes true, which still means just that
    // guest.
    return new FormGroup({
      country: control(stored.countryCode),
      postalCode: control(stored.postalCode, false),
      addressOne: control(stored.lineOne),
      addressTwo: control(stored.lineTwo, false),
      city: control(stored.city),
      allGuests: new FormControl(allGuests ?? true, { nonNullable: true }),
    });
  });
  protected readonly invalid = isInvalid(this.destinationAddressForm);
  /** Hidden at first, because most addresses have no second line. */
  protected readonly hasSecondLine = linkedSignal(() => !!this.destinationAddressInfo().destinationAddress.lineTwo);
  /**
   * Set by choose. A new info value resets it to null, because a suggestion chosen in the old form
   * doesn't belong to the new one.
   */
  private readonly selectedAddress = linkedSignal<DestinationAddressInfo, ChosenAddress | null>({
    source: this.destinationAddressInfo,
    computation: () => null,
  });

  /**
   * A control's value is not a signal, so the country's changes are turned into one here. When the
   * form group is replaced, switchMap leaves the old control and listens to the new one.
   */
  private readonly chosenCountry = toSignal(
    toObservable(this.destinationAddressForm).pipe(switchMap(({ controls }) => controls.country.valueChanges)),
  );
  protected readonly country = computed(() => {
    // Read only so that this runs again when the country changes. The value is taken from the
    // control, because valueChanges doesn't emit the initial country and chosenCountry may still
    // hold one from a replaced form.
    this.chosenCountry();
    return this.destinationAddressForm().controls.country.value;
  });
  /**
   * No selected country uses the 'default' rule, and a country without a rule of its own requires
   * a postal code.
   */
  protected readonly postalCodeRequired = computed(
    () => (ADDRESS_FIELD_RULES[this.country() || 'default'] ?? { postalCodeRequired: true }).postalCodeRequired,
  );
  protected readonly postalLabel = computed(() => getPostalLabel(this.country()));
  protected readonly postalPlaceholder = computed(() => getPostalPlaceholder(this.country()));

  constructor() {
    // Runs again for a new form group as well as for a changed rule, so a fresh postal code
    // control also gets its validators.
    effect(() => {
      const { postalCode } = this.destinationAddressForm().controls;
      postalCode.setValidators(this.postalCodeRequired() ? REQUIRED : null);
      // Changing validators doesn't check the current value again. Without this call the form
      // would keep its old validity until the next edit.
      postalCode.updateValueAndValidity();
    });
  }

  /**
   * Remembers the suggestion together with the country selected now. If the guest changes the
   * country later, currentProvinceState sees the difference and drops the suggestion's state.
   */
  protected choose({ addressOne, city, postalCode, provinceState, provider }: AddressSuggestion) {
    const form = this.destinationAddressForm();
    form.patchValue({ city, postalCode });
    const country = form.controls.country.value;
    this.selectedAddress.set({ country, addressOne, city, postalCode, provinceState, providerDetail: addressProviderDetail(provider) });
  }

  /**
   * Forgets the suggestion too, so its state can't be sent with an address that is typed
   * afterwards.
   */
  protected clearDependentAddressFields() {
    this.destinationAddressForm().patchValue({ city: '', postalCode: '' });
    this.selectedAddress.set(null);
  }

  protected clearAddress() {
    this.clearDependentAddressFields();
    this.destinationAddressForm().controls.addressTwo.setValue('');
    this.hasSecondLine.set(false);
  }

  protected addSecondAddress() {
    this.hasSecondLine.set(true);
    // The field can be found only after the template has rendered it, so the focus waits for a
    // later task.
    setTimeout(() => this.secondLine()?.nativeElement.focus());
  }

  protected sendOff(then: AfterSave) {
    const form = this.destinationAddressForm();
    // Ignoring the call while busy is set keeps a second press from emitting the same address
    // again.
    if (form.invalid || this.busy()) return;
    const { allGuests, ...values } = form.getRawValue();
    // Trimmed before the comparisons below, which need exact matches: 'Denver ' would not equal
    // the suggestion's 'Denver', and the state would be lost.
    const typed = {
      country: values.country,
      addressOne: values.addressOne.trim(),
      city: values.city.trim(),
      postalCode: values.postalCode.trim(),
    };
    const selected = this.selectedAddress();
    const provinceState = currentProvinceState(typed, selected, this.destinationAddressInfo().destinationAddress);
    // A hidden second line is sent as null, even if its control still holds text.
    this.save.emit({
      address: { ...typed, addressTwo: this.hasSecondLine() ? values.addressTwo.trim() : null, provinceState },
      allGuests,
      foundBy: isStillChosen(typed, selected) ? selected.providerDetail : 'manual_entry',
      then,
    });
  }
}
