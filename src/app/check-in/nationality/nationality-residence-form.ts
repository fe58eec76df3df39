import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { CheckboxInput } from '../../ui/checkbox/checkbox-input';
import { FieldLabel } from '../../ui/form-field/field-label';
import { GlobeAltIcon } from '../../ui/icons/globe-alt-icon';
import type { CountryOption } from '../travel-info/country-options';
import { CountrySelect } from '../travel-info/country-select';
import type { Nationality } from '../travel-info/guest-nationality';
import { isInvalid } from '../travel-info/is-invalid';
import type { AfterSave } from '../travel-info/travel-step';
import { TravelStepButtons } from '../travel-info/travel-step-buttons';

export interface NationalityResidenceInfo {
  nationality?: string | null;
  residentCountry?: string | null;
  /** Null when there is only one guest. */
  allGuests: boolean | null;
}

export interface SavedNationality {
  info: Nationality;
  allGuests: boolean;
  then: AfterSave;
}

/** Asks for a guest's nationality and country of residence. */
@Component({
  selector: 'shared-nationality-residence-form',
  imports: [CheckboxInput, CountrySelect, FieldLabel, GlobeAltIcon, ReactiveFormsModule, TravelStepButtons],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form class="card flex flex-col gap-5" [formGroup]="form()" aria-labelledby="nationality-title">
      <div class="flex gap-3">
        <shared-globe-alt-icon class="text-primary" />
        <div class="min-w-0">
          <h2 id="nationality-title" class="text-lg">Nationality &amp; Country of Residence</h2>
          <p class="mt-1 text-sm text-muted">Select your nationality and country of residence as they appear on your travel documents.</p>
        </div>
      </div>
      <div class="flex flex-col gap-4">
        <app-country-select
          label="Nationality"
          placeholder="Nationality"
          [control]="form().controls.nationality"
          [countries]="countries()"
        />
        <app-country-select
          label="Country of Residence"
          placeholder="Country of Residence"
          [control]="form().controls.residentCountry"
          [countries]="countries()"
        />
        @if (nationalityResidenceInfo().allGuests !== null) {
          <label sharedLabel><input type="checkbox" sharedCheckbox formControlName="allGuests" />Apply to all guests</label>
        }
      </div>
      <app-travel-step-buttons
        returnEvent="intl_hub_save_return"
        continueEvent="intl_hub_continue"
        eventDetail="Nationality & Residence"
        [disabled]="invalid()"
        [busy]="busy()"
        (save)="sendOff($event)"
      />
    </form>
  `,
})
export class NationalityResidenceForm {
  readonly nationalityResidenceInfo = input.required<NationalityResidenceInfo>();
  readonly countries = input.required<readonly CountryOption[]>();
  readonly busy = input<AfterSave | null>(null);

  readonly save = output<SavedNationality>();

  protected readonly form = computed(() => {
    const { nationality, residentCountry, allGuests } = this.nationalityResidenceInfo();
    const required = { nonNullable: true, validators: Validators.required } as const;
    return new FormGroup({
      nationality: new FormControl(nationality ?? '', required),
      residentCountry: new FormControl(residentCountry ?? '', required),
      allGuests: new FormControl(allGuests ?? true, { nonNullable: true }),
    });
  });
  protected readonly invalid = isInvalid(this.form);

  protected sendOff(then: AfterSave) {
    if (this.form().invalid) return;
    const { allGuests, ...info } = this.form().getRawValue();
    this.save.emit({ info, allGuests, then });
  }
}
