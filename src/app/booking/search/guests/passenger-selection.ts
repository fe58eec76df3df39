import type { OnInit } from '@angular/core';
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import dayjs from 'dayjs';
import { catchError, distinctUntilChanged, EMPTY, map, startWith, switchMap, tap } from 'rxjs';
import { ContactsService } from '../../../core/account/contacts-service';
import { ISO_DATE_FORMAT } from '../../../core/config/date-formats';
import { keepTickedCompanions } from '../../../core/guests/ticked-companions';
import { completeMember } from '../../../core/identity/profile-completeness';
import type { Profile } from '../../../core/model/account';
import { StoreService } from '../../../core/state/store-service';
import { companionsOnTrip } from '../../passengers/guest-places';
import { ClickoutDirective } from '../clickout-directive';
import { GuestSelect } from './guest-select';
import type { GuestCounts, GuestSelection, TripDays } from './guest-selection';
import { fitCompanions, moveToDays } from './guest-selection';

/** The member is picked until the traveller chooses. An empty choice means that all guests are typed by hand. */
const pickedAmong = (companions: readonly Profile[], chosen: readonly Profile[] | null) =>
  chosen ? companions.filter(({ id }) => chosen.some((each) => each.id === id)) : companions.slice(0, 1);

const today = () => dayjs().format(ISO_DATE_FORMAT);

/** Asks who is travelling. Emits the guests when the traveller moves on to something else. */
@Component({
  selector: 'booking-mobile-passenger-selection-v2',
  imports: [ClickoutDirective, GuestSelect],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <shared-guest-select-v2
      sharedClickout
      [selection]="selection()"
      [companions]="companions()"
      [trip]="trip()"
      [canSelectPax]="canSelectPassengers()"
      (updateGuestCounts)="change($event)"
      (onClickout)="leave($event)"
    />
  `,
})
export class PassengerSelection implements OnInit {
  private readonly store = inject(StoreService);
  private readonly contacts = inject(ContactsService);
  private readonly destroyRef = inject(DestroyRef);

  readonly initialPassengerCount = input.required<GuestCounts>();
  /** The day of departure and, if there is one, of the return. Ages count on both. */
  readonly startDate = input<string | null>();
  readonly endDate = input<string | null>();
  readonly canSelectPassengers = input(false);
  /** Whether to begin with the companions of the trip in hand, because its search is being changed. */
  readonly keepsCompanions = input(false);

  readonly passengerCountSaved = output<GuestSelection>();
  /** Emits when a new date leaves a lap infant without an adult. */
  readonly paxChangeError = output();

  private readonly guestSelect = viewChild.required(GuestSelect);

  protected readonly companions = signal<readonly Profile[]>([]);
  /** Keeps the previous dates while the traveller chooses new ones. Before the first choice it is today. */
  protected readonly trip = linkedSignal<TripDays | null, TripDays>({
    source: () => {
      const first = this.startDate();
      return first ? { first, last: this.endDate() || first } : null;
    },
    computation: (trip, previous) => trip ?? previous?.value ?? { first: today(), last: today() },
    equal: (one, other) => one.first === other.first && one.last === other.last,
  });
  /** The displayed selection, and the dates its companions were counted for. New counts from the host take precedence. */
  private readonly counted = linkedSignal<GuestCounts, { selection: GuestSelection; trip: TripDays }>({
    source: this.initialPassengerCount,
    computation: (guestCounts, previous) => {
      const trip = untracked(this.trip);
      return {
        selection: fitCompanions({ guestCounts, selectedCompanions: previous?.value.selection.selectedCompanions ?? [] }, trip),
        trip,
      };
    },
  });
  protected readonly selection = computed(() => this.counted().selection);
  private isUnsaved = false;

  constructor() {
    effect(() => {
      const { selection, trip } = this.counted();
      const newTrip = this.trip();
      if (newTrip !== trip) untracked(() => this.moveTo(newTrip, selection, trip));
    });
  }

  ngOnInit() {
    completeMember(this.store)
      .pipe(
        map((user) => user?.profile),
        distinctUntilChanged((one, other) => one?.id === other?.id),
        // The next member must not see the previous member's companions.
        tap(() => this.offer([], [])),
        switchMap((member) =>
          member
            ? this.store.savedContactsUpdated$.pipe(
                startWith(undefined),
                switchMap(() => this.loadCompanions(member)),
              )
            : EMPTY,
        ),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(({ companions, picked }) => this.offer(companions, picked));
  }

  /**
   * Stores the picked companions, so that the seat page shows their names and the passengers page is prefilled. The form calls this when a
   * search begins, not earlier, because the pages of a trip in hand read them too.
   */
  storeCompanions() {
    if (!this.companions().length) return;
    keepTickedCompanions(this.selection().selectedCompanions);
  }

  /** Starts over with the member alone, because the companions were picked for the last search. */
  startOver() {
    const companions = this.companions();
    this.offer(companions, pickedAmong(companions, null));
  }

  protected change(selection: GuestSelection) {
    this.counted.set({ selection, trip: this.trip() });
    this.isUnsaved = true;
  }

  /** After a click the panel closes, but not before, so that the pressed button doesn't move away. */
  protected leave(event: Event) {
    this.save();
    if (event.type === 'click' || (event.target as Element).matches(':focus-visible')) this.guestSelect().close();
  }

  private save() {
    if (!this.isUnsaved) return;
    this.isUnsaved = false;
    this.passengerCountSaved.emit(this.selection());
  }

  private moveTo(trip: TripDays, from: GuestSelection, oldTrip: TripDays) {
    const { selection, isShortOfAdults } = moveToDays(from, oldTrip, trip);
    this.change(selection);
    this.save();
    if (isShortOfAdults) this.paxChangeError.emit();
  }

  private offer(companions: readonly Profile[], selectedCompanions: readonly Profile[]) {
    this.companions.set(companions);
    this.counted.update(({ selection: { guestCounts }, trip }) => ({
      selection: fitCompanions({ guestCounts, selectedCompanions }, trip),
      trip,
    }));
  }

  /** After a failure the companions stay as they were. */
  private loadCompanions(member: Profile) {
    return this.contacts.getAllSavedContacts().pipe(
      map(({ data }) => {
        const companions = [member, ...(data?.savedContacts?.companions ?? [])];
        const isKnown = this.companions().length > 0;
        const ofTrip = this.keepsCompanions() ? companionsOnTrip(companions) : null;
        return { companions, picked: pickedAmong(companions, isKnown ? this.selection().selectedCompanions : ofTrip) };
      }),
      catchError(() => EMPTY),
    );
  }
}
