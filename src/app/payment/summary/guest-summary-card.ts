import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { typedDate } from '../../core/model/forms/typed-date';
import { EditButton } from './edit-button';
import type { GuestSummaryEntry } from './guest-summary';
import { fullNameOf } from './guest-summary';
import { GuestSummaryRow } from './guest-summary-row';
import { PurchaseIcon } from './purchase-icon';

/** The guests, and the assistance that they need. */
@Component({
  selector: 'booking-mobile-guest-summary-card',
  imports: [EditButton, GuestSummaryRow, PurchaseIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card @container block' },
  template: `
    <div class="flex items-center gap-3">
      <app-purchase-icon kind="guests" />
      <h2 class="flex-1 text-base leading-6">Guests</h2>
      <button appEditButton aria-label="Edit guests" (click)="onEditClick()"></button>
    </div>
    <hr class="mt-3 border-line" />
    @for (guest of passengers(); track guest.passengerKey) {
      <shared-guest-summary-row
        class="border-dashed border-line pt-3"
        [class.border-t]="!$first"
        [class.mt-3]="!$first"
        [index]="$index"
        [passengerName]="fullNameOf(guest.name)"
        [accountNumber]="guest.guestAccountNumber"
        [dob]="dayText(guest.info?.dateOfBirth)"
        [gender]="guest.info?.gender"
        [travelerNumber]="guest.ktn"
        [specialAssistanceSsrs]="specialAssistanceTitlesByPassenger()?.[guest.passengerKey]"
      />
      @if (guest.infant; as infant) {
        <shared-guest-summary-row
          class="pt-3"
          infant
          [index]="$index"
          [passengerName]="fullNameOf(infant.name)"
          [dob]="dayText(infant.dateOfBirth)"
          [gender]="infant.gender"
        />
      }
    }
  `,
})
export class GuestSummaryCard {
  readonly passengers = input.required<readonly GuestSummaryEntry[]>();
  /** By passenger key. */
  readonly specialAssistanceTitlesByPassenger = input<Partial<Record<string, readonly string[]>>>();

  readonly editPassengers = output();

  protected readonly fullNameOf = fullNameOf;
  protected readonly dayText = typedDate;

  protected onEditClick() {
    this.editPassengers.emit();
  }
}
