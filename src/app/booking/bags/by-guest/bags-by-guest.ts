import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output, signal } from '@angular/core';
import type { Booking, Journey, Passenger } from '../../../core/model/booking/booking';
import { nameOf } from '../../../core/model/booking/guest-name';
import { BagSwitch } from '../bag-switch';
import { BagsService } from '../bags-service';
import { hasSameBags, haveSameFare } from '../match-bags';
import { isLeftOff, rememberSwitch } from '../return-switches';
import { BaggageSelect } from './baggage-select';
import { CustomDropdown } from './custom-dropdown';

/** Shows the bags of one guest on one journey at a time. */
@Component({
  selector: 'app-bags-by-guest',
  imports: [BaggageSelect, BagSwitch, CustomDropdown],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block divide-y divide-line py-1!' },
  template: `
    <booking-mobile-custom-dropdown
      label="Guest"
      [options]="passengerOptions()"
      [optionInput]="selectedOption()"
      (optionSelectedEmitter)="chooseGuest($event.uid)"
    />
    @if (showMatchButton()) {
      <app-bag-switch
        class="py-2"
        label="Apply Bag Selections to Return Flight"
        switchId="ti-apply-bag-on-both-legs-toggle"
        [checked]="matchesReturnTrip()"
        (flipped)="toggleMatch()"
      />
    }
    <shared-baggage-select
      [journeyKey]="journey().journeyKey"
      [passengerKey]="selectedKey()"
      [tripLabel]="tripLabel()"
      [combineOtherJourneyPrices]="matchesReturnTrip()"
      [hidePrices]="hidePrices()"
      (bagPressed)="onBagPressed()"
    />
  `,
})
export class BagsByGuest {
  private readonly bags = inject(BagsService);

  readonly booking = input.required<Booking>();
  readonly journey = input.required<Journey>();
  readonly passengers = input.required<readonly Passenger[]>();
  /** The key of the guest to begin with, if not the first. */
  readonly firstGuest = input<string | null>();
  readonly hidePrices = input(false, { transform: booleanAttribute });

  readonly guestChosen = output<string>();

  protected readonly passengerOptions = computed(() =>
    this.passengers().map((guest, i) => ({ uid: guest.passengerKey, title: nameOf(guest), subtitle: `Guest ${i + 1}` })),
  );
  protected readonly selectedKey = linkedSignal(
    () => (this.passengers().find(({ passengerKey }) => passengerKey === this.firstGuest()) ?? this.passengers()[0]!).passengerKey,
  );
  protected readonly selectedOption = computed(() => this.passengerOptions().find(({ uid }) => uid === this.selectedKey()));
  protected readonly isOutbound = computed(() => this.booking().journeys[0]?.journeyKey === this.journey().journeyKey);
  protected readonly showMatchButton = computed(
    () => Object.keys(this.bags.journeyPaxBags()).length > 1 && haveSameFare(this.booking().journeys),
  );
  /**
   * Each guest's switch, once the traveller has pressed it or a bag. Until then it is on if the guest starts with the same bags on both
   * journeys, unless an earlier visit has left it off.
   */
  private readonly pressed = signal<Readonly<Partial<Record<string, boolean>>>>({});
  protected readonly matchesReturnTrip = computed(() => {
    const guest = this.selectedKey();
    if (!this.showMatchButton()) return false;
    return this.pressed()[guest] ?? (hasSameBags(this.bags.loaded()?.journeyPaxBags ?? {}, guest) && !isLeftOff(this.booking(), guest));
  });

  protected readonly tripLabel = computed(() => {
    if (this.booking().journeys.length < 2) return 'One way';
    if (this.matchesReturnTrip()) return 'Roundtrip';
    return this.isOutbound() ? 'Outbound' : 'Return';
  });

  protected chooseGuest(passengerKey: string) {
    this.selectedKey.set(passengerKey);
    this.guestChosen.emit(passengerKey);
  }

  protected toggleMatch() {
    const isOn = !this.matchesReturnTrip();
    this.setMatch(isOn);
    if (isOn) this.bags.applyToReturn(this.selectedKey());
  }

  /** The return journey copies the outbound bags until the traveller changes it directly. */
  protected onBagPressed() {
    if (!this.showMatchButton()) return;
    const isOn = this.isOutbound() && this.matchesReturnTrip();
    this.setMatch(isOn);
    if (isOn) this.bags.matchJourneys([this.selectedKey()]);
  }

  private setMatch(isOn: boolean) {
    this.pressed.update((pressed) => ({ ...pressed, [this.selectedKey()]: isOn }));
    rememberSwitch(this.booking(), this.selectedKey(), isOn);
  }
}
