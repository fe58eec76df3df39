/*
 * Holds the billing address in a form group that it adds to the parent's form, and copies each
 * change to the store. A change of country sets `countrySelected`, from which the regions, labels
 * and validation rules follow. After a sign-in, the saved addresses are loaded once, and the usual
 * one goes through the same method as an address the traveller picks. Saving a new address is a
 * separate step, which runs when `saveIfAsked` is called.
 */
import type { OnInit } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import type { FormGroup } from '@angular/forms';
import { FormsModule, NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { distinctUntilChanged, map, of, skip, startWith, switchMap, take } from 'rxjs';
import { AddressService } from '../../core/account/address-service';
import { TravelProService } from '../../core/booking/travel-pro-service';
import type { PersonAddress } from '../../core/model/account';
import { AddressTypeCode } from '../../core/model/account';
import { FeatureFlag } from '../../core/model/feature-flag';
import { getPostalLabel, getPostalPlaceholder, getRegionLabel, getStreetPlaceholder } from '../../core/model/forms/address-fields';
import type { Region } from '../../core/model/forms/address-regions';
import { COUNTRIES, findCountry, findRegion, REGIONS_BY_COUNTRY } from '../../core/model/forms/address-regions';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { AriaRequired } from '../../ui/form-field/aria-required';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { TextInput } from '../../ui/form-field/text-input';
import { FormSelect } from '../../ui/select/form-select';
import { Select } from '../../ui/select/select';
import { SelectOption } from '../../ui/select/select-option';
import { billingAddressRules, requiredRegionFields } from './billing-address-rules';
import { joinForm } from './join-form';
import { billingAddressSaver } from './save-billing-address';
import { setRules } from './set-rules';

/**
 * Recognised by identity, not by its content. The list, the selection and the comparisons must
 * share this one object, because a copy would be treated as a saved address.
 */
const NEW_ADDRESS: PersonAddress = { addressTypeCode: 'new', lineOne: 'New Address', default: false };
/**
 * Also the state after a reset, since the form builder is non-nullable: the country returns to
 * 'US' and the texts to ''.
 */
const EMPTY = { countryCode: 'US', line1: '', line2: '', city: '', state: '', zip: '' };

/** What a field's label shows after its name. */
const MARKS = { required: '*', optional: ' (Optional)', '': '' };

/**
 * The abbreviations must be in upper case to match the state that `onAddressSelect` writes into
 * the form. A country without regions gives an empty list. The shared region objects are copied,
 * not changed.
 */
const capitalizeState = (regions: readonly Region[] = []) =>
  regions.map((region) => ({ ...region, abbreviation: region.abbreviation.toUpperCase() }));

/** The billing address of a card, as a part of the surrounding payment form. */
@Component({
  selector: 'shared-billing-address-form-v2',
  imports: [
    AriaRequired,
    CheckboxInput,
    FieldLabel,
    FormField,
    FormSelect,
    FormsModule,
    ReactiveFormsModule,
    Select,
    SelectOption,
    TextInput,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block @container' },
  templateUrl: './billing-address-form-v2.html',
})
export class BillingAddressFormV2 implements OnInit {
  readonly parentForm = input.required<FormGroup>();

  private readonly addressService = inject(AddressService);
  private readonly keepAddress = billingAddressSaver();
  private readonly store = inject(StoreService);
  private readonly lifetime = inject(DestroyRef);
  private readonly isSignedIn = toSignal(this.store.authenticated$);

  readonly billingAddressForm = inject(NonNullableFormBuilder).group(EMPTY);

  /** The saved addresses, and one entry for a new one. */
  protected readonly addresses = signal<readonly PersonAddress[]>([]);
  /**
   * Null until an address is chosen, which counts as a new address.
   */
  protected readonly selectedAddress = signal<PersonAddress | null>(null);
  protected readonly saveAddress = signal(false);

  /**
   * `requireSync` throws if the stream has no value at once, so ngOnInit can rely on this one.
   * After `take(1)` it stays the same for the life of the component.
   */
  protected readonly isTravelPro = toSignal(inject(TravelProService).isTravelPro$.pipe(take(1)), { requireSync: true });
  /** Keeps the last country while none is selected. */
  protected readonly countrySelected = signal(EMPTY.countryCode);
  protected readonly countries = COUNTRIES;
  protected readonly newAddress = NEW_ADDRESS;
  protected readonly statesAndProvinces = computed(() => capitalizeState(REGIONS_BY_COUNTRY[this.countrySelected()]));

  private readonly required = computed(() => requiredRegionFields(this.countrySelected(), this.isTravelPro()));
  protected readonly streetPlaceholder = computed(() => getStreetPlaceholder(this.countrySelected()));
  protected readonly postalLabel = computed(() => getPostalLabel(this.countrySelected()));
  protected readonly postalPlaceholder = computed(() => getPostalPlaceholder(this.countrySelected()));
  protected readonly postalMark = computed(() => this.mark(this.required().zip));
  /** Canadian postal codes contain letters. */
  protected readonly postalKeyboard = computed(() => (['US', 'MX'].includes(this.countrySelected()) ? 'numeric' : 'text'));
  /**
   * For a travel agent the mark is '', which adds nothing to the label.
   */
  protected readonly stateLabel = computed(() => getRegionLabel(this.countrySelected()) + MARKS[this.mark(this.required().state)]);

  private readonly isNewAddress = computed(() => [null, NEW_ADDRESS].includes(this.selectedAddress()));
  private readonly maySaveAddress = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.SaveAddressOnCheckout);
  /**
   * `saveIfAsked` checks this again, so a tick from before a logout or before choosing a saved
   * address doesn't save anything.
   */
  protected readonly showSaveAddressCheckbox = computed(() => this.maySaveAddress() && !!this.isSignedIn() && this.isNewAddress());

  ngOnInit() {
    // Set once, as the country is required everywhere. `updateRules` covers the other fields and
    // leaves this one alone.
    if (!this.isTravelPro()) setRules(this.billingAddressForm.controls.countryCode, [Validators.required]);
    this.updateRules();
    this.lifetime.onDestroy(joinForm(this.parentForm(), 'billingAddressForm', this.billingAddressForm));
    // This and the store sync must be subscribed before the addresses are loaded. Those can arrive
    // at once, and the country and the values they set would otherwise go unnoticed.
    this.followCountry();
    this.syncFormWithStore();
    this.loadSavedAddresses();
  }

  protected onAddressSelect(address: PersonAddress | null) {
    if (!address) return;
    this.selectedAddress.set(address);
    // The reset also makes the form pristine again, so addresses that arrive after a later login
    // may fill it.
    if (address === NEW_ADDRESS) return this.billingAddressForm.reset();
    this.saveAddress.set(false);
    // The state may be saved as a name or in lower case: 'Quebec' in CA becomes 'QC', and 'ma' in
    // US becomes 'MA'. A region that isn't found is kept as text, in upper case.
    const { lineOne, lineTwo, city, provinceState, postalCode } = address;
    // Accepts a name as well as a code, so 'Canada' gives 'CA'. An unknown country leaves the
    // field empty.
    const countryCode = findCountry(address.countryCode)?.abbreviation ?? '';
    // Sets the country first, because a change of country clears the state.
    this.billingAddressForm.setValue({
      countryCode,
      line1: lineOne ?? '',
      line2: lineTwo ?? '',
      city: city ?? '',
      state: (findRegion(provinceState, countryCode)?.abbreviation ?? provinceState ?? '').toUpperCase(),
      zip: postalCode ?? '',
    });
  }

  private followCountry() {
    const { countryCode, state } = this.billingAddressForm.controls;
    countryCode.valueChanges
      .pipe(startWith(countryCode.value), distinctUntilChanged(), skip(1), takeUntilDestroyed(this.lifetime))
      .subscribe((code) => {
        // Without a code, the labels and rules stay those of the last country, but the state is
        // cleared all the same.
        if (code) this.countrySelected.set(code);
        state.setValue('');
        // Has to come after `countrySelected` is set, because the rules are read from it.
        this.updateRules();
      });
  }

  private updateRules() {
    const rules = billingAddressRules(this.countrySelected(), this.isTravelPro());
    for (const name of Object.keys(rules) as (keyof typeof rules)[]) setRules(this.billingAddressForm.controls[name], rules[name]);
  }

  /** The form can be filled in and used for a payment before the saved addresses arrive, even if they never do. */
  private loadSavedAddresses() {
    // A logout switches to an empty list and drops a request that is still running. `take(1)`
    // ignores later changes of the addresses during the same sign-in.
    this.store.authenticated$
      .pipe(
        distinctUntilChanged(),
        switchMap((isSignedIn) => (isSignedIn ? this.addressService.addresses$.pipe(take(1)) : of([]))),
        takeUntilDestroyed(this.lifetime),
      )
      .subscribe((saved) => {
        // One address with a country is enough. If none has one, the list stays empty, without
        // even the entry for a new address.
        const isUsable = saved.some(({ countryCode }) => countryCode);
        this.addresses.set(isUsable ? [...saved, NEW_ADDRESS] : []);
        // The first contact or default address in the list wins, and without either, the first
        // address of all.
        const usual = saved.find((address) => address.addressTypeCode === AddressTypeCode.Contact || address.default) ?? saved[0];
        // A traveller who has begun to type an address wants to use that one.
        if (isUsable && this.billingAddressForm.pristine) this.onAddressSelect(usual!);
      });
  }

  /**
   * The raw value includes disabled fields, so the store gets the whole address. It is a new
   * object each time, which is why the comparison is by content; by identity, every event would
   * count as a change.
   */
  private syncFormWithStore() {
    this.billingAddressForm.valueChanges
      .pipe(
        map(() => this.billingAddressForm.getRawValue()),
        distinctUntilChanged((before, now) => JSON.stringify(before) === JSON.stringify(now)),
        takeUntilDestroyed(this.lifetime),
      )
      .subscribe((address) => this.store.billingAddressSubject.next(address));
  }

  /** Saves a new address if the traveller has asked for that. The payment doesn't wait for it. */
  saveIfAsked() {
    if (!this.saveAddress() || !this.showSaveAddressCheckbox()) return;
    // Cleared before the address is handed over, so a second payment attempt doesn't save it
    // again.
    this.saveAddress.set(false);
    this.keepAddress(this.billingAddressForm.getRawValue());
  }

  /**
   * Returns a key of MARKS. Nothing is required of a travel agent, so neither mark would tell them
   * anything.
   */
  protected mark(isRequired: boolean) {
    if (this.isTravelPro()) return '';
    return isRequired ? 'required' : 'optional';
  }
}
