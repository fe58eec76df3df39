/*
 * Shows the number of guests in one field and lets the traveller change it in a panel. The
 * counting rules are in the functions of guest-selection; the component keeps the selection in
 * hand in a linked signal, from which the texts, limits and companion rows are computed. A change
 * by counter or by name takes the same path: a function returns the new selection, which is stored
 * locally and emitted. A different selection from the host then replaces the local one.
 */
import type { ElementRef } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output, signal, viewChild } from '@angular/core';
import type { Profile } from '../../../core/model/account';
import { PAXTypes } from '../../../core/model/booking/booking-codes';
import { firstNameOf } from '../../../core/model/first-name';
import { Counter } from '../../../ui/counter/counter';
import { ignoreSecondTap } from '../../../ui/double-tap';
import { FieldLabel } from '../../../ui/form-field/field-label';
import { ChevronIcon } from '../../../ui/icons/chevron-icon';
import { closeOnBack } from '../../../ui/modal/close-on-back';
import { briefNotice } from '../brief-notice';
import type { GuestSelection, GuestType, TripDays } from './guest-selection';
import {
  canToggleCompanion,
  changeCount,
  countOf,
  guestTotal,
  isPicked,
  limitsOf,
  namesOfOutgrown,
  toggleCompanion,
} from './guest-selection';

/**
 * Shared by the instances, so the first gets the id guests-0 and the next guests-1.
 */
let count = 0;

const plural = (number: number, one: string, many: string) => `${number} ${number === 1 ? one : many}`;

/** A field with the number of guests. It opens a panel with a counter for each guest type, and the companions by name. */
@Component({
  selector: 'shared-guest-select-v2',
  imports: [ChevronIcon, FieldLabel, Counter],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', '(keydown.escape)': 'closeByKey($event)' },
  templateUrl: './guest-select.html',
  styleUrl: './guest-select.css',
})
export class GuestSelect {
  readonly selection = input.required<GuestSelection>();
  readonly companions = input<readonly Profile[]>([]);
  /** The days that determine the guests' ages. */
  readonly trip = input.required<TripDays>();
  readonly canSelectPax = input(false);

  readonly updateGuestCounts = output<GuestSelection>();

  private readonly face = viewChild.required<ElementRef<HTMLElement>>('face');

  protected readonly id = `guests-${count++}`;
  /**
   * Children start at 0 because an infant without a lap, or one who turns 2 before the last
   * flight, takes a child's seat.
   */
  protected readonly types = [
    { type: PAXTypes.ADT, label: 'Adults', ages: '13+' },
    { type: PAXTypes.CHD, label: 'Children', ages: '0 - 12' },
    { type: PAXTypes.INFT, label: 'Lap Infants', ages: 'Under 2 on the day of the last flight' },
  ] as const;
  /** Updates immediately; the host's selection follows with the next rendering. */
  private readonly current = linkedSignal(() => this.selection());
  protected readonly isOpen = signal(false);
  protected readonly isListOpen = signal(false);
  protected readonly notice = briefNotice();

  protected readonly total = computed(() => plural(Math.max(1, guestTotal(this.current().guestCounts)), 'Guest', 'Guests'));
  /** Empty if the total already says it all. */
  protected readonly parts = computed(() => {
    const { adultCount, childCount, infantCount } = this.current().guestCounts;
    // With adults alone the total is enough. Otherwise zero counts are filtered out: 2 adults, 1
    // child and no infant give "2 Adults, 1 Child".
    if (!childCount && !infantCount) return '';
    return [
      adultCount && plural(adultCount, 'Adult', 'Adults'),
      childCount && plural(childCount, 'Child', 'Children'),
      infantCount && plural(infantCount, 'Lap Infant', 'Lap Infants'),
    ]
      .filter(Boolean)
      .join(', ');
  });
  protected readonly limits = computed(() => {
    // The types limit each other, so one change can move several limits: 2 adults allow up to 2
    // lap infants, and with 2 lap infants the adults can't go below 2.
    const of = (type: GuestType) => limitsOf(type, this.current(), this.trip());
    return { [PAXTypes.ADT]: of(PAXTypes.ADT), [PAXTypes.CHD]: of(PAXTypes.CHD), [PAXTypes.INFT]: of(PAXTypes.INFT) };
  });
  protected readonly rows = computed(() =>
    this.companions().map((companion) => ({
      companion,
      name: [firstNameOf(companion), companion.lastName].filter(Boolean).join(' '),
      isPicked: isPicked(this.current(), companion),
      canToggle: canToggleCompanion(this.current(), companion, this.trip()),
    })),
  );

  protected readonly outgrown = computed(() => namesOfOutgrown(this.current().selectedCompanions, this.trip()));

  constructor() {
    closeOnBack(this.isOpen, () => this.close());
  }

  close() {
    this.isOpen.set(false);
  }

  protected toggle() {
    ignoreSecondTap(this.face().nativeElement);
    if (this.canSelectPax()) this.isOpen.update((isOpen) => !isOpen);
    else this.notice.show();
  }

  protected closeByKey(event: Event) {
    // With the panel closed, Escape keeps its default effect.
    if (!this.isOpen()) return;
    event.preventDefault();
    this.close();
    // The focused control may be inside the panel that has just closed, so focus returns to the
    // field.
    this.face().nativeElement.focus();
  }

  protected countOf(type: GuestType) {
    return countOf(this.current().guestCounts, type);
  }

  protected numberChanged(type: GuestType, number: number) {
    this.change(changeCount(this.current(), type, number, this.trip()));
  }

  protected toggleCompanion(companion: Profile) {
    // The bare name means the imported function, not this method. For a companion who can't be
    // toggled it returns the same selection, which is emitted all the same.
    this.change(toggleCompanion(this.current(), companion, this.trip()));
  }

  private change(selection: GuestSelection) {
    this.current.set(selection);
    this.updateGuestCounts.emit(selection);
  }
}
