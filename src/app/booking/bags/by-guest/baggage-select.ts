/*
 * Shows the bags of one guest on one journey as three cards and passes presses on to BagsService.
 * The component keeps no choice of its own: the cards are computed from the service's bags, so a
 * press comes back as new buttons, labels and totals. Bags the guest can't change are counted as
 * included, and the rest become buttons.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { wholeDollars } from '../../../core/model/money/whole-prices';
import { TavroAccept } from '../../../ui/icons/tavro-accept';
import { canPressBag } from '../bag-ladder';
import { BagLine } from '../bag-line';
import type { BagOption, BagSlot } from '../bag-slots';
import { CHECKED_SLOTS } from '../bag-slots';
import { BagsService } from '../bags-service';
import { getCardText } from './card-text';

/**
 * The carry-on bag is the single one of its kind, so its name has no number.
 */
const NAMES: Readonly<Record<BagSlot, string>> = { cob: 'Bag', bag1: '1st Bag', bag2: '2nd Bag', bag3: '3rd Bag' };

/** One guest's bags on one journey: the personal item, the carry-on bag and the checked bags. Only bags that can be changed are buttons. */
@Component({
  selector: 'shared-baggage-select',
  imports: [BagLine, TavroAccept],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './baggage-select.html',
  styleUrl: './baggage-select.css',
})
export class BaggageSelect {
  private readonly bags = inject(BagsService);

  readonly journeyKey = input.required<string>();
  readonly passengerKey = input.required<string>();
  /** The trip in the totals: "Outbound", "Roundtrip" … */
  readonly tripLabel = input.required<string>();
  /** One choice applies to both journeys, and the totals include both. */
  readonly combineOtherJourneyPrices = input(false, { transform: booleanAttribute });
  /**
   * Leaves the total texts of the cards empty.
   */
  readonly hidePrices = input(false, { transform: booleanAttribute });

  /**
   * Emitted after the choice has changed, so a listener already reads the new bags. It carries no
   * value.
   */
  readonly bagPressed = output();

  /**
   * Undefined while the service has no bags for this journey or guest, such as before the load or
   * after a reset.
   */
  private readonly guestBags = computed(() => this.bags.journeyPaxBags()[this.journeyKey()]?.[this.passengerKey()]);
  protected readonly kinds = computed(() => [
    {
      title: 'Personal Item',
      about: '17" H x 13" W x 8" D. Common items are purses and laptop bags.',
      included: 1,
      buttons: [],
      text: [],
    },
    {
      title: 'Carry-On Bag',
      about: '22" H x 14" W x 9" D',
      ...this.bagsOf(['cob']),
      text: this.textOf(['cob'], "You haven't added any overhead bags."),
    },
    {
      title: 'Checked Bag',
      about: '62 linear inches or under & 50 lbs max',
      ...this.bagsOf(CHECKED_SLOTS),
      text: this.textOf(CHECKED_SLOTS, "You haven't added any checked bags."),
    },
  ]);

  /**
   * Changes this journey alone, even when the totals include the other one.
   */
  protected bagSelected(ssrCode: string) {
    this.bags.pressBag(ssrCode, this.journeyKey(), [this.passengerKey()]);
    this.bagPressed.emit();
  }

  private bagsOf(slots: readonly BagSlot[]) {
    const guestBags = this.guestBags();
    if (!guestBags) return { included: 0, buttons: [] };
    // Keeps the bags that can still change. If the first of three checked bags comes with the
    // fare, the card shows 1 included and two buttons.
    const open = slots.filter((slot) => !isFixed(guestBags[slot]));
    return {
      included: slots.length - open.length,
      buttons: open.map((slot) => {
        const bag = guestBags[slot];
        // The ladder decides from all of the guest's bags whether this one may be pressed, so a
        // button can be shown but disabled.
        return { ...bag, label: labelOf(bag, NAMES[slot]), isDisabled: !canPressBag(guestBags, bag.ssrCode) };
      }),
    };
  }

  private textOf(slots: readonly BagSlot[], whenEmpty: string) {
    const guestBags = this.guestBags();
    if (!guestBags || this.hidePrices()) return [];
    const isBoth = this.combineOtherJourneyPrices();
    // Empty unless the prices are combined, so the totals then cover this journey alone.
    const others = Object.entries(this.bags.journeyPaxBags()).filter(([journeyKey]) => isBoth && journeyKey !== this.journeyKey());
    // The guest must have an entry on every other journey that is included here, since their slots
    // are read without a check.
    return getCardText({
      bags: slots.map((slot) => guestBags[slot]),
      otherBags: others.flatMap(([, guests]) => slots.map((slot) => guests[this.passengerKey()]![slot])),
      label: this.tripLabel(),
      whenEmpty,
    });
  }
}

/** Whether the guest has the bag for good, with the fare or because it is too late to give it back. */
const isFixed = ({ included, selected, removable }: BagOption) => included || (selected && !removable);

/**
 * A missing key means the bag can't be bought, and this is checked before the price is used. A bag
 * the guest had before is offered without a price.
 */
function labelOf({ previouslySelected, availability }: BagOption, name: string) {
  if (!availability.ssrKey) return `${name} Not Available`;
  return previouslySelected ? `Add ${name}` : `Add ${name} - ${wholeDollars(availability.price)}`;
}
