/*
 * Sets up the lists and reactive form controls for a page of sample selects. A control gets its
 * state when it is created: empty, filled with a first choice, or disabled. The two with a
 * required validator start empty, and the constructor marks them as touched, so that they stand
 * for a choice the user has skipped. The fields are protected so that the template can read them;
 * nothing here listens to the controls or stores what is picked.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { FormFieldHint } from '../../ui/form-field/form-field-hint';
import { FormLabelV3Directive } from '../../ui/form-field/form-label-v3-directive';
import { FormSelectOptionV3 } from '../../ui/form-field/form-select-option-v3';
import { FormSelectV3Directive } from '../../ui/form-field/form-select-v3-directive';
import { FormSelect } from '../../ui/select/form-select';
import { GenderSelect } from '../../ui/select/gender-select';
import { Select } from '../../ui/select/select';
import { SelectOption } from '../../ui/select/select-option';
import { SelectSearch } from '../../ui/select/select-search';
import { Sample } from './sample';

/** Choices from a list. */
@Component({
  selector: 'app-selects-section',
  imports: [
    FieldLabel,
    FormField,
    FormFieldHint,
    FormLabelV3Directive,
    FormSelect,
    FormSelectOptionV3,
    FormSelectV3Directive,
    GenderSelect,
    ReactiveFormsModule,
    Sample,
    Select,
    SelectOption,
    SelectSearch,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './selects-section.html',
})
export class SelectsSection {
  /**
   * `reason` and `disabled` start with 'Baggage', so a new wording for that entry has to be made
   * there too.
   */
  protected readonly reasons = [
    'An existing reservation',
    'Making a new reservation',
    'A refund',
    'Baggage',
    'Seats',
    'Special assistance',
    'Something else that none of the other reasons describes well enough',
  ];
  /**
   * `stationChosen` and `stationDisabled` hold a `code` from here, 'DEN', not a city or a name.
   */
  protected readonly stations = [
    { code: 'BOS', city: 'Boston', name: 'Logan International Airport', pinned: true },
    { code: 'DEN', city: 'Denver', name: 'Denver International Airport', pinned: false },
    { code: 'MIA', city: 'Miami', name: 'Miami International Airport', pinned: false },
    { code: 'ORD', city: 'Chicago', name: "O'Hare International Airport", pinned: false },
    { code: 'SAN', city: 'San Diego', name: 'San Diego International Airport', pinned: true },
    { code: 'SJU', city: 'San Juan', name: 'Luis Muñoz Marín International Airport', pinned: false },
  ];
  protected readonly reason = new FormControl('Baggage');
  protected readonly missing = new FormControl('', Validators.required);
  /**
   * A reactive control is disabled through its own state, and while disabled it is left out of
   * validation.
   */
  protected readonly disabled = new FormControl({ value: 'Baggage', disabled: true });
  protected readonly station = new FormControl('');
  protected readonly stationChosen = new FormControl('DEN');
  protected readonly stationDisabled = new FormControl({ value: 'DEN', disabled: true });
  protected readonly order = new FormControl('price');
  protected readonly gender = new FormControl('');
  protected readonly pets = new FormControl('', Validators.required);

  constructor() {
    // An empty required control is invalid from the start, but an error is usually held back until
    // the control is touched.
    this.missing.markAsTouched();
    this.pets.markAsTouched();
  }
}
