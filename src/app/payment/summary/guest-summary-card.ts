import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { typedDate } from '../../core/model/forms/typed-date';
import { EditButton } from './edit-button';
import { FoldLine } from './fold-line';
import type { GuestSummaryEntry } from './guest-summary';
import { fullNameOf } from './guest-summary';
import { GuestSummaryRow } from './guest-summary-row';
import { openLine } from './open-lines';
import { PurchaseIcon } from './purchase-icon';

/** The names of the guests. Opened, it shows what the airline knows about them, and the assistance that they need. */
@Component({
  selector: 'booking-mobile-guest-summary-card',
  imports: [EditButton, FoldLine, GuestSummaryRow, PurchaseIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: '@container block' },
  template: `
    <app-fold-line heading="Guests" [note]="names()" [(expanded)]="isOpen">
      <app-purchase-icon icon kind="guests" />
      <button appEditButton amount class="relative" aria-label="Edit guests" (click)="onEditClick()"></button>
      @for (guest of passengers(); track guest.passengerKey) {
        <shared-guest-summary-row
          class="border-t border-dashed border-line py-3"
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
            class="pb-3"
            infant
            [index]="$index"
            [passengerName]="fullNameOf(infant.name)"
            [dob]="dayText(infant.dateOfBirth)"
            [gender]="infant.gender"
          />
        }
      }
    </app-fold-line>
  `,
})
export class GuestSummaryCard {
  readonly passengers = input.required<readonly GuestSummaryEntry[]>();
  /** By passenger key. */
  readonly specialAssistanceTitlesByPassenger = input<Partial<Record<string, readonly string[]>>>();

  readonly editPassengers = output();

  protected readonly isOpen = openLine('guests');
  protected readonly names = computed(() =>
    this.passengers()
      .flatMap(({ name, infant }) => [name, ...(infant ? [infant.name] : [])])
      .map(fullNameOf)
      .filter(Boolean)
      .join(', '),
  );
  protected readonly fullNameOf = fullNameOf;
  protected readonly dayText = typedDate;

  protected onEditClick() {
    this.editPassengers.emit();
  }
}
