/*
 * Derives what a card shows about one guest on one journey from two keys and the shared trip
 * signal. The journey key is resolved to an index, and from there computed signals lead to the
 * journey, its segments, the permissions, the seats and bags, and finally the texts of the folded
 * line. When the trip changes, these values follow without any call. The card itself holds just
 * two switches, for being open and for showing more options. Changes to the booking are handed to
 * the editing, dialog and removal services.
 */
import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroChevronDown, heroXCircle } from '@ng-icons/heroicons/outline';
import { InternationalHubService } from '../../../check-in/travel-info/international-hub-service';
import type { Passenger } from '../../../core/model/booking/booking';
import { getSsrs } from '../../../core/requests/booked-ssrs';
import { FoldLine } from '../../../payment/summary/fold-line';
import { ButtonsTextLink } from '../../../ui/buttons/buttons-text-link';
import { Collapse } from '../../../ui/collapse/collapse';
import { CircleWithPlusIcon } from '../../../ui/icons/circle-with-plus-icon';
import { GlobeAltIcon } from '../../../ui/icons/globe-alt-icon';
import { SeatOutlineIcon } from '../../../ui/icons/seat-outline-icon';
import { PassengerDisplay } from '../../../widgets/guest/passenger-display';
import { TripService } from '../../trip/trip-service';
import { EditTrip } from '../edit-trip';
import { ManageTripService } from '../manage-trip-service';
import { BundleUpgradeButton } from '../offers/upgrade/bundle-upgrade-button';
import type { BundleUpgradeInfo } from '../offers/upgrade/bundle-upgrade-modal';
import { BundleUpgradeService } from '../offers/upgrade/bundle-upgrade-service';
import { nextBundleOf } from '../offers/upgrade/next-bundle';
import { BagsInfo } from './bags-info';
import { FlightBundleBadge } from './flight-bundle-badge';
import { guestBundleOf } from './guest-bundle-text';
import { GuestDialogs } from './guest-dialogs';
import { CheckedBagOutline, HealthCrossIcon, ParentWithChildIcon } from './guest-icons';
import { guestPermissions } from './guest-permissions';
import { getPassengerJourneySeats } from './guest-seats';
import { GuestRemoval } from './removal/guest-removal';
import { getPassengerJourneyBags, listBags, listSeats } from './seats-and-bags';
import { SeatsInfo } from './seats-info';
import { SeatsOnMap } from './seats-on-map';
import { SsrOption } from './ssr-option';
import {
  buildBagsSection,
  buildInternationalSection,
  buildLapInfantSection,
  buildSeatsSection,
  buildSsrGroupSection,
} from './ssr-sections';

/**
 * One guest on one journey of the trip, with everything booked there and the buttons to change it. For a guest among others, all of this
 * is folded into a line.
 */
@Component({
  selector: 'shared-manage-trip-passenger-card',
  imports: [
    BagsInfo,
    BundleUpgradeButton,
    ButtonsTextLink,
    CheckedBagOutline,
    CircleWithPlusIcon,
    Collapse,
    FlightBundleBadge,
    FoldLine,
    GlobeAltIcon,
    HealthCrossIcon,
    NgIcon,
    NgTemplateOutlet,
    ParentWithChildIcon,
    PassengerDisplay,
    SeatOutlineIcon,
    SeatsInfo,
    SsrOption,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', role: 'group', '[attr.aria-label]': 'name()' },
  templateUrl: './passenger-card.html',
  styles: `
    .initials {
      display: grid;
      flex: none;
      place-items: center;
      font-family: var(--font-heading);
      font-weight: 600;
      color: #fff;
      background: var(--color-primary-dark);
      border-radius: 50%;
    }
  `,
})
export class PassengerCard {
  private readonly trips = inject(TripService);
  private readonly manage = inject(ManageTripService);
  private readonly edit = inject(EditTrip);
  private readonly removal = inject(GuestRemoval);
  private readonly dialogs = inject(GuestDialogs);
  private readonly upgrades = inject(BundleUpgradeService);
  private readonly travelInfo = inject(InternationalHubService);
  private readonly seatsOnMap = inject(SeatsOnMap);

  readonly journeyKey = input.required<string>();
  readonly passenger = input.required<Passenger>();
  /** If all guests have the same bundle, it is shown once for all of them. */
  readonly hideBundle = input(false, { transform: booleanAttribute });

  private readonly trip = this.manage.trip;
  protected readonly canAddProgramNumber = this.manage.canAddProgramNumber;
  /**
   * Missing parts are dropped before joining, so a guest with just a last name gets no stray
   * space. The host element uses the result as its accessible label.
   */
  protected readonly name = computed(() => [this.passenger().name?.first, this.passenger().name?.last].filter(Boolean).join(' '));
  /**
   * "Ann Lee" becomes "AL". A missing first or last name adds nothing, so the result can have one
   * letter or none.
   */
  protected readonly initials = computed(() => {
    const { first, last } = this.passenger().name ?? {};
    return `${first?.charAt(0) ?? ''}${last?.charAt(0) ?? ''}`;
  });

  /**
   * Gives -1 both when no trip is loaded and when the trip no longer has this journey. The values
   * below rely on that single marker.
   */
  private readonly journeyIndex = computed(
    () => this.trip()?.booking.journeys.findIndex(({ journeyKey }) => journeyKey === this.journeyKey()) ?? -1,
  );
  /**
   * An index of -1 yields undefined, which leads to an empty list of segments below.
   */
  private readonly journey = computed(() => this.trip()?.booking.journeys[this.journeyIndex()]);
  private readonly segments = computed(() => this.journey()?.segments ?? []);
  /**
   * A journey with two segments has a stop between them and counts as connecting; one with a
   * single segment does not.
   */
  protected readonly isConnecting = computed(() => this.segments().length > 1);
  protected readonly bundle = computed(() => guestBundleOf(this.journey(), this.passenger().passengerKey));

  /** Null once the trip no longer has the journey. */
  protected readonly permissions = computed(() => {
    const trip = this.trip();
    // This check comes before guestPermissions, which is therefore called with the index of an
    // existing journey. Readers of permissions have to handle null.
    if (!trip || this.journeyIndex() < 0) return null;
    const leavesMinors = this.trips.paxDeletionCreatesUnmrBooking(this.passenger().passengerKey);
    return guestPermissions(trip, this.journeyIndex(), this.passenger(), leavesMinors);
  });

  /**
   * Stands in with empty lists while there is no trip, so the lookups below can take a booking
   * without a null check of their own.
   */
  private readonly booking = computed(() => this.trip()?.booking ?? { journeys: [], passengers: [] });
  private readonly ssrs = computed(() =>
    getSsrs(this.booking(), { journeyKeys: [this.journeyKey()], passengerKeys: [this.passenger().passengerKey] }),
  );
  protected readonly seats = computed(() =>
    getPassengerJourneySeats(this.booking(), this.passenger().passengerKey, this.journeyKey(), this.seatsOnMap.properties()),
  );
  protected readonly bags = computed(() => getPassengerJourneyBags(this.booking(), this.passenger().passengerKey, this.journeyKey()));
  /**
   * Extras and special assistance are drawn from the same list of requests and differ in the group
   * name passed on. The lap infant belongs to the guest, so that section is the same on each
   * journey. One international segment is enough for the international section: a domestic flight
   * followed by an international one has it, while a purely domestic journey gets null.
   */
  protected readonly sections = computed(() => ({
    seats: buildSeatsSection(this.seats()),
    bags: buildBagsSection(this.bags()),
    extras: buildSsrGroupSection('extras', this.ssrs()),
    specialAssistance: buildSsrGroupSection('specialAssistance', this.ssrs()),
    lapInfant: buildLapInfantSection(this.passenger()),
    international: this.segments().some(({ international }) => international) ? this.buildInternationalSection() : null,
  }));

  /**
   * An empty booking counts as alone too, since 0 is below 2.
   */
  protected readonly isAlone = computed(() => this.booking().passengers.length < 2);
  protected readonly isOpen = signal(false);
  /**
   * The empty text for a guest without an infant is filtered out of the note below.
   */
  protected readonly infantText = computed(() => {
    const { details } = this.sections().lapInfant;
    return details ? `${details}, Lap Infant` : '';
  });
  protected readonly showsOwnBundle = computed(() => !!this.permissions()?.showBundleBadge && !this.hideBundle());
  /** On a phone, the line has no room for a seat as well as for an upgrade or a bundle. */
  private readonly hasSeatAtEnd = computed(() => !this.bundleUpgrade() && !this.showsOwnBundle());
  /**
   * Goes either to the end of the line or into the note, never both. The signal hasSeatAtEnd
   * decides for the two of them.
   */
  private readonly seatNumbers = computed(() => listSeats(this.booking(), this.passenger().passengerKey, this.journeyKey()));
  /** The end of the closed line: the guest's seats, or a button to add one. */
  protected readonly ending = computed(() => {
    // While the upgrades are awaited, bundleUpgrade could still claim this place, so nothing is
    // shown that might have to give way a moment later. An open card needs no ending, because its
    // details are visible.
    if (this.isOpen() || !this.hasSeatAtEnd() || this.upgrades.isAwaited()) return null;
    return { seats: this.seatNumbers(), offersSeat: !!this.permissions()?.canEditSeats };
  });
  protected readonly note = computed(() => {
    // When the end of the line is reserved for the seats, they are left out here to avoid naming
    // them twice.
    const seats = this.hasSeatAtEnd() ? '' : this.seatNumbers();
    // Empty parts are dropped, so no separator is left hanging. With seat text "12A", an empty bag
    // text and an infant "Mia", the note reads "12A · Mia, Lap Infant".
    return [seats, listBags(this.bags(), this.segments().length), this.infantText()].filter(Boolean).join(' · ');
  });

  /** The bundle upgrade that the member could use for this guest. */
  readonly bundleUpgrade = computed(() => {
    const { passengerKey } = this.passenger();
    const trip = this.trip();
    const numberOfUpgrades = this.upgrades.numberOfAvailableBundleUpgrades();
    const found = this.upgrades.passengerQualifies(this.journeyKey(), passengerKey);
    // Each condition can rule the upgrade out alone. A count of 0 is falsy, so a member who has
    // used up the upgrades gets null like one without permission.
    if (!trip || !this.permissions()?.canApplyBundleUpgrade || !found.available || !numberOfUpgrades) return null;
    // A guest whose bundle has no next one can't be upgraded, even if the service reports an
    // available upgrade.
    if (!nextBundleOf(found.currentBundle)) return null;
    // The journey can't be undefined here, although its destination is read with a non-null
    // assertion: permissions would have been null for an index of -1, and the line above the last
    // check has already returned then.
    const info: BundleUpgradeInfo = {
      journeyKey: this.journeyKey(),
      passengerKey,
      recordLocator: trip.recordLocator,
      bundleUpgrade: found.bundleUpgrade,
      passengerName: this.name(),
      destination: this.journey()!.designator.destination,
    };
    return { currentBundle: found.currentBundle, numberOfUpgrades, info };
  });

  /**
   * Independent of isOpen, so folding the card does not reset this switch.
   */
  protected readonly moreOptionsExpanded = signal(false);
  /** Buttons in the collapsed part can't be reached with the keyboard. */
  protected readonly tabIndex = computed(() => (this.moreOptionsExpanded() ? 0 : -1));
  /**
   * The index is part of the id because the same guest has a card on each journey. For the key
   * "X", the cards on journeys 0 and 1 get "X0toggle" and "X1toggle", so the ids stay distinct in
   * the page.
   */
  protected readonly ids = computed(() => {
    const id = `${this.passenger().passengerKey}${this.journeyIndex()}`;
    return { toggle: `${id}toggle`, section: `${id}section` };
  });
  protected readonly chevron = heroChevronDown;
  protected readonly cross = heroXCircle;

  protected toggleMoreOptions() {
    this.moreOptionsExpanded.update((isExpanded) => !isExpanded);
  }

  protected modifySeats() {
    this.edit.editBookingSeats(this.journeyKey(), this.passenger().passengerKey);
  }

  protected modifyBags() {
    this.edit.editBookingBags(this.journeyKey(), this.passenger().passengerKey);
  }

  protected modifyInternationalInfo() {
    // The query names the journey without the guest, unlike the seat, bag and extras edits.
    const query = { journeyKey: this.journeyKey() };
    // Going to the hub is passed as a callback, so leadOn decides when it starts and has the text
    // for a failure.
    this.edit.leadOn(() => this.travelInfo.goToHub(query, 'my-trips'), 'Could not load booking at this time.');
  }

  protected modifyExtras() {
    this.edit.editBookingExtras(this.journeyKey(), this.passenger().passengerKey);
  }

  protected modifySpecialAssistance() {
    this.edit.editBookingAssistance(this.journeyKey(), this.passenger().passengerKey);
  }

  protected modifyLapInfant() {
    void this.dialogs.openInfantDialog(this.passenger());
  }

  protected removeGuest() {
    // Takes no journey key, because a guest is removed from the whole trip and not from the
    // journey of this card.
    this.removal.removeGuest(this.passenger());
  }

  protected showLinkGuest() {
    void this.dialogs.showLinkGuest();
  }

  private buildInternationalSection() {
    // Both questions are asked about the journey as a whole, so the cards of all its guests get
    // the same answer.
    const [booking, query] = [this.booking(), { journeyKey: this.journeyKey() }];
    return buildInternationalSection(
      this.travelInfo.missingInternationalInfo(booking, query),
      this.travelInfo.hasAddedSomeInternationalInfo(booking, query),
    );
  }
}
