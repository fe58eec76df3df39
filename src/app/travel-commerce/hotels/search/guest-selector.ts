/*
 * Shows the total of guests on a button and changes it through a dialog. Both values are models,
 * so a parent that binds them two-way shares their state, and they stay untouched while the dialog
 * is open. On closing, both are written first and then a separate output fires, because a listener
 * to one model alone could see new adults with old children.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, model, output } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NgIcon } from '@ng-icons/core';
import { heroUser } from '@ng-icons/heroicons/outline';
import { DialogService } from '../../../ui/modal/dialog-service';
import type { GuestSelectorData } from './guest-selector-modal';
import { GuestSelectorModal } from './guest-selector-modal';

/** Shows the number of guests, and lets the traveller change it. */
@Component({
  selector: 'shared-hotels-guest-selector',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <button
      type="button"
      class="search-field"
      aria-haspopup="dialog"
      [class]="indicateGuestSelectorError() ? 'text-danger! outline-2 outline-danger' : ''"
      (click)="openGuests()"
    >
      <ng-icon size="20" [svg]="person" />
      <span><span class="search-label">Guests</span> {{ count() }} {{ count() === 1 ? 'Guest' : 'Guests' }}</span>
    </button>
  `,
  styleUrl: './search-field.css',
})
export class HotelsGuestSelector {
  private readonly dialogs = inject(DialogService);
  private readonly lifetime = inject(DestroyRef);

  readonly adultCount = model(1);
  /** The age of each child, as text; "-1" if not chosen yet. */
  readonly childAges = model<readonly string[]>([]);
  readonly indicateGuestSelectorError = input(false, { transform: booleanAttribute });

  /** Emits after both values have been updated. */
  readonly occupancyChange = output();

  protected readonly person = heroUser;
  /**
   * Children without an age count as well: 2 adults with ["4", "-1"] make 4 guests.
   */
  protected readonly count = computed(() => this.adultCount() + this.childAges().length);

  protected openGuests() {
    const data: GuestSelectorData = { adultCount: this.adultCount(), childAges: this.childAges() };
    const dialog = this.dialogs.open<unknown, GuestSelectorData, GuestSelectorModal>(GuestSelectorModal, { data });
    const guests = dialog.componentInstance!;
    // This runs on every close, even if nothing changed, so the listener has to compare. The
    // DestroyRef is passed in because a click handler has no injection context.
    dialog.closed.pipe(takeUntilDestroyed(this.lifetime)).subscribe(() => {
      this.adultCount.set(guests.adultCount());
      this.childAges.set(guests.childAges());
      this.occupancyChange.emit();
    });
  }
}
