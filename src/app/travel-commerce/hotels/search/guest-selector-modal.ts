/*
 * Lets the traveller edit a draft of the guests, held in two signals that start from the injected
 * data. Ages are text because they are the values of select options, and a child added with the
 * counter holds NO_AGE until one is picked. One computed flag, true while an age is missing,
 * disables Done and sets the modal's disableClose. The dialog closes without a result, so the
 * opener takes the guests from this component's signals.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { ButtonsPrimary } from '../../../ui/buttons/buttons-primary';
import { Counter } from '../../../ui/counter/counter';
import { FieldLabel } from '../../../ui/form-field/field-label';
import { FormField } from '../../../ui/form-field/form-field';
import { Modal } from '../../../ui/modal/modal';
import { ModalAction } from '../../../ui/modal/modal-action';
import { MAX_ADULTS, MAX_CHILDREN } from '../search-params';

export interface GuestSelectorData {
  /**
   * A count of 0 opens the dialog with 1, the least that its counter allows.
   */
  adultCount: number;
  /**
   * Each entry is a whole number as text, or NO_AGE. It has to equal an option's value exactly for
   * the select to show it.
   */
  childAges: readonly string[];
}

/** A child whose age isn't chosen yet. */
export const NO_AGE = '-1';

/**
 * Index 0 gives "1" and index 16 gives "17", so together with "0" the options cover each age below
 * 18.
 */
const ages = [
  { value: NO_AGE, label: 'Select age' },
  { value: '0', label: 'Less than 1' },
  ...Array.from({ length: 17 }, (_, i) => ({ value: `${i + 1}`, label: `${i + 1}` })),
];

/** Asks how many guests will stay, and how old each child is because hotels need to know. */
@Component({
  selector: 'shared-hotels-guest-selector-modal',
  imports: [ButtonsPrimary, Counter, FieldLabel, FormField, FormsModule, Modal, ModalAction],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-modal title="Select Guests" [closeButton]="false" [disableClose]="isIncomplete()">
      <div class="flex items-center justify-between py-2 text-start">
        <span><b class="block font-semibold">Adults</b><span class="text-sm text-muted">Ages 18+</span></span>
        <shared-add-subtract
          what="adults"
          class="w-34"
          [minCount]="1"
          [maxCount]="maxAdults"
          [count]="adultCount()"
          (numberChanged)="adultCount.set($event)"
        />
      </div>
      <div class="flex items-center justify-between border-t border-line py-2 text-start">
        <span><b class="block font-semibold">Children</b><span class="text-sm text-muted">Ages 0 to 17</span></span>
        <shared-add-subtract
          what="children"
          class="w-34"
          [maxCount]="maxChildren"
          [count]="childAges().length"
          (numberChanged)="countChildren($event)"
        />
      </div>
      @if (childAges().length) {
        <div class="grid max-h-[40vh] grid-cols-2 gap-2 overflow-y-auto py-1">
          @for (age of childAges(); track $index) {
            <shared-form-field>
              <label sharedLabel indicator="required">Child {{ $index + 1 }} age</label>
              <select [class.text-danger!]="age === '-1'" [ngModel]="age" (ngModelChange)="setAge($index, $event)">
                @for (each of ages; track each.value) {
                  <option [value]="each.value">{{ each.label }}</option>
                }
              </select>
            </shared-form-field>
          }
        </div>
      }
      <p class="mt-2 text-sm text-danger empty:hidden" role="status">
        {{ isIncomplete() ? 'Please make sure all children have ages selected' : '' }}
      </p>
      <button type="button" sharedModalAction sharedButtonsPrimary [disabled]="isIncomplete()" (click)="dialog.close()">Done</button>
    </shared-modal>
  `,
})
export class GuestSelectorModal {
  protected readonly dialog = inject<DialogRef>(DialogRef);
  private readonly data = inject<GuestSelectorData>(DIALOG_DATA);

  /**
   * These limits reach the counters but don't clamp the signals: a booking with 7 adults opens
   * with 7, and keeps them if nobody touches the counter.
   */
  protected readonly maxAdults = MAX_ADULTS;
  protected readonly maxChildren = MAX_CHILDREN;
  protected readonly ages = ages;
  /** The opener reads both when the dialog closes. */
  readonly adultCount = signal(this.data.adultCount || 1);
  readonly childAges = signal(this.data.childAges);
  protected readonly isIncomplete = computed(() => this.childAges().includes(NO_AGE));

  /**
   * A higher count adds one child without an age, and a lower one drops children from the end, so
   * the remaining ages keep their places. From ["4", "9"], a count of 3 gives ["4", "9", "-1"] and
   * a count of 1 gives ["4"].
   */
  protected countChildren(count: number) {
    this.childAges.update((ages) => (count > ages.length ? [...ages, NO_AGE] : ages.slice(0, count)));
  }

  protected setAge(child: number, age: string) {
    // The copy made by with() is a new array, which is what makes the signal notify. It throws for
    // an index outside the array; the template passes the index of a rendered row.
    this.childAges.update((ages) => ages.with(child, age));
  }
}
