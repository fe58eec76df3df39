import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import type { ElementRef } from '@angular/core';
import { afterNextRender, ChangeDetectionStrategy, Component, computed, inject, Injector, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { NonNullableFormBuilder, ReactiveFormsModule, Validators } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { map, startWith } from 'rxjs';
import { isSameAddress } from '../../core/account/address-book';
import { AddressService } from '../../core/account/address-service';
import type { PersonAddress } from '../../core/model/account';
import {
  ADDRESS_FIELD_RULES,
  getCityLabel,
  getPostalLabel,
  getPostalPlaceholder,
  getRegionLabel,
  getStreetPlaceholder,
} from '../../core/model/forms/address-fields';
import { COUNTRIES, REGIONS_BY_COUNTRY } from '../../core/model/forms/address-regions';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import { InputMasks } from '../../core/model/forms/input-masks';
import { setRules } from '../../payment/card/set-rules';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { AriaRequired } from '../../ui/form-field/aria-required';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { TextInput } from '../../ui/form-field/text-input';
import { Modal } from '../../ui/modal/modal';
import { savesOneByOne } from '../../ui/saving';
import { FormSelect } from '../../ui/select/form-select';
import { StillWhile } from '../../ui/still-while';
import { TrackClick } from '../../ui/track-click/track-click';
import { RemoveFooter } from '../remove-footer';
import { addressFields, addressRecord, addressRules, hasRegions, takenAlong } from './address-record';

const masks = { CA: InputMasks.canadianPostalCodeMask, MX: InputMasks.mxPostalCodeMask };

/** Adds an address or changes a saved one. The fields depend on the country. */
@Component({
  selector: 'shared-modify-stored-address',
  imports: [
    AriaRequired,
    ButtonsLoading,
    ButtonsPrimary,
    ButtonsSecondary,
    FieldLabel,
    FormField,
    FormSelect,
    Hyperlink,
    MaskitoDirective,
    Modal,
    ReactiveFormsModule,
    RemoveFooter,
    StillWhile,
    TextInput,
    TrackClick,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './modify-stored-address.html',
})
export class ModifyStoredAddress {
  private readonly dialog = inject<DialogRef>(DialogRef);
  private readonly addresses = inject(AddressService);
  private readonly injector = inject(Injector);
  private readonly lineTwo = viewChild<ElementRef<HTMLElement>>('lineTwo');
  /** The address to change; undefined for a new one. */
  protected readonly existingAddress = inject<{ existingAddress?: PersonAddress }>(DIALOG_DATA).existingAddress;

  protected readonly form = inject(NonNullableFormBuilder).group({
    country: ['US', Validators.required],
    lineOne: '',
    lineTwo: '',
    city: ['', [Validators.required, CustomValidators.containsNoSpecialCharacterForCitiesValidator]],
    provinceState: '',
    postalCode: '',
  });
  protected readonly saving = savesOneByOne();
  protected readonly isReady = toSignal(
    this.form.events.pipe(
      startWith(null),
      map(() => this.form.valid && !this.isUnchanged()),
    ),
    { initialValue: false },
  );

  protected readonly countries = COUNTRIES;
  protected readonly country = signal('US');
  private readonly needed = computed(() => ADDRESS_FIELD_RULES[this.country()] ?? ADDRESS_FIELD_RULES.default);
  protected readonly street = computed(() => getStreetPlaceholder(this.country()));
  protected readonly postal = computed(() => ({
    label: getPostalLabel(this.country()),
    placeholder: getPostalPlaceholder(this.country()),
    indicator: this.needed().postalCodeRequired ? 'required' : 'optional',
    mask: (masks as Partial<Record<string, typeof masks.CA>>)[this.country()] ?? InputMasks.zipCodeMask,
    keyboard: this.country() === 'CA' ? 'text' : 'numeric',
  }));
  protected readonly cityPlaceholder = computed(() => getCityLabel(this.country()));
  protected readonly regions = computed(() => (hasRegions(this.country()) ? (REGIONS_BY_COUNTRY[this.country()] ?? []) : []));
  protected readonly regionLabel = computed(() => getRegionLabel(this.country()));
  protected readonly regionMark = computed(() => (this.needed().stateRequired ? '*' : ' (Optional)'));
  protected readonly hasLineTwo = signal(false);

  constructor() {
    if (this.existingAddress) {
      const fields = addressFields(this.existingAddress);
      this.form.setValue(fields);
      this.hasLineTwo.set(!!fields.lineTwo);
      // Shows errors at once if the saved address no longer passes the rules.
      this.form.markAllAsTouched();
    }
    const { country } = this.form.controls;
    country.valueChanges.pipe(startWith(country.value), takeUntilDestroyed()).subscribe((code) => this.followCountry(code));
  }

  protected enableLineTwo() {
    this.hasLineTwo.set(true);
    afterNextRender(() => this.lineTwo()?.nativeElement.focus(), { injector: this.injector });
  }

  protected submitChanges() {
    if (this.form.invalid) return this.form.markAllAsTouched();
    const record = addressRecord(this.form.getRawValue(), this.existingAddress?.personAddressKey);
    const [done, doing] = this.existingAddress ? ['updated', 'updating'] : ['created', 'creating'];
    this.saving.run(this.existingAddress ? this.addresses.updateNavAddress(record) : this.addresses.addNavAddress(record), {
      saved: `Address ${done} successfully!`,
      failed: `An error occurred while ${doing} your address. Please try again later.`,
      timeout: 3000,
      done: () => this.dialog.close(true),
    });
  }

  protected removeAddress() {
    const remove$ = this.addresses.deleteNavAddress(this.existingAddress?.personAddressKey ?? '');
    this.saving.run(remove$, { saved: 'Billing Address Removed!', done: () => this.dialog.close(true) });
  }

  protected cancel() {
    this.dialog.close();
  }

  private followCountry(code: string) {
    this.country.set(code);
    const { controls } = this.form;
    this.form.patchValue(takenAlong(code, this.form.getRawValue()), { emitEvent: false });
    const rules = addressRules(code);
    for (const name of Object.keys(rules) as (keyof typeof rules)[]) setRules(controls[name], rules[name]);
  }

  private isUnchanged() {
    const { existingAddress } = this;
    return !!existingAddress && isSameAddress(addressRecord(this.form.getRawValue()), existingAddress);
  }
}
