import type { OnChanges, OnInit, SimpleChanges } from '@angular/core';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { FormArray, FormControl, FormGroup } from '@angular/forms';
import type { Passenger } from '../../../core/model/booking/booking';
import { failureMessage } from '../../../platform/notifications/failure-message';
import { Hyperlink } from '../../../ui/buttons/hyperlink';
import { Collapse } from '../../../ui/collapse/collapse';
import { FormSelect } from '../../../ui/select/form-select';
import { ExtraCard } from '../extra-card';
import type { PetcAssignment, PetcChanges } from './petc-changes';
import { assignPets, comparePets } from './petc-changes';
import type { PetRow } from './petc-limits';
import { fitRows, getPetcLimits, giveTo, guestsOffered, resizeRows, rowsOfPets, whyNotOnFlight } from './petc-limits';
import type { PetcAvailableCount, SeatFlags } from './petc-places';
import type { FlightOption, GuestOption } from './petc-row';
import { PetcRow } from './petc-row';
import { flightReasons, guestReasons, NO_PETS_ABROAD, NO_PETS_IN_SEAT, NO_PETS_LEFT, NO_SWAP } from './petc-texts';

/** A flight being edited. */
export interface JourneyInfo {
  journeyKey: string;
  /** The city's name. */
  destination: string;
}

const hasFlight = ({ value }: AbstractControl<PetRow>) => (value.journeyKeys.length ? null : { required: true });

/** Lets guests bring pets: how many, with whom, and on which flights. */
@Component({
  selector: 'shared-petc-card',
  imports: [Collapse, ExtraCard, FormSelect, Hyperlink, PetcRow],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', style: '--collapse-time: 0.5s' },
  templateUrl: './petc-card.html',
})
export class PetcCard implements OnInit, OnChanges {
  private readonly message = failureMessage();

  /** The card adds its own form to this one as "petForm", and enables it while pets are being chosen. */
  readonly parentForm = input.required<FormGroup>();
  /** For one pet on one flight. */
  readonly price = input.required<number>();
  readonly passengers = input.required<readonly Pick<Passenger, 'passengerKey' | 'name'>[]>();
  /** The pets of the current booking, and those of the committed one. */
  readonly initialPetc = input<readonly PetcAssignment[]>([]);
  readonly originalPetc = input<readonly PetcAssignment[]>([]);
  /** Choices from before that aren't saved yet. */
  readonly wantedPetc = input<readonly PetcAssignment[] | null>(null);
  readonly availableCount = input.required<Readonly<Partial<Record<string, PetcAvailableCount>>>>();
  readonly journeyInfos = input.required<readonly JourneyInfo[]>();
  readonly velmarOrExitRowFlags = input<SeatFlags>({});
  /** No guest has a seat where a pet is allowed. */
  readonly restricted = input(false, { transform: booleanAttribute });
  readonly internationalFlight = input(false, { transform: booleanAttribute });

  readonly petcChanges = output<PetcChanges>();
  readonly termsAndConditionsClicked = output();

  protected readonly limits = computed(() =>
    getPetcLimits({
      passengerKeys: this.passengers().map(({ passengerKey }) => passengerKey),
      journeyKeys: this.journeyInfos().map(({ journeyKey }) => journeyKey),
      originalPetc: this.originalPetc(),
      availableCount: this.availableCount(),
      velmarOrExitRowFlags: this.velmarOrExitRowFlags(),
    }),
  );
  protected readonly addPets = signal(false);
  protected readonly rows = signal<readonly PetRow[]>([]);
  /** One control for each row, in the same order. */
  protected readonly controls = new FormArray<FormControl<PetRow>>([]);
  private readonly petForm = new FormGroup({ passengers: this.controls });

  protected readonly counts = computed(() => Array.from({ length: this.limits().max }, (_, i) => i + 1));
  protected readonly whyNot = computed(() => {
    if (this.internationalFlight()) return NO_PETS_ABROAD;
    if (this.restricted()) return NO_PETS_IN_SEAT;
    return this.limits().max ? '' : NO_PETS_LEFT;
  });
  protected readonly choices = computed(() => this.rows().map((_, at) => ({ guests: this.guestsFor(at), flights: this.flightsFor(at) })));

  ngOnInit() {
    this.parentForm().setControl('petForm', this.petForm);
    const rows = rowsOfPets(this.limits(), this.wantedPetc() ?? this.initialPetc());
    this.show(rows.length ? rows : resizeRows(this.limits(), [], 1), rows.length > 0);
  }

  ngOnChanges({ passengers, availableCount }: SimpleChanges<PetcCard>) {
    if (![passengers, availableCount].some((change) => change && !change.firstChange)) return;
    // Somebody else may have taken the last place in the meantime.
    const known = fitRows(this.limits(), this.rows()).filter(
      ({ paxKey }) => this.limits().passengerRestrictedFlags[paxKey]?.restricted === false,
    );
    const rows = resizeRows(this.limits(), known, Math.max(known.length, 1));
    this.show(rows, this.addPets() && known.length > 0);
  }

  protected toggleAddPets() {
    this.change(this.rows(), !this.addPets());
  }

  protected setCount(count: string) {
    this.change(resizeRows(this.limits(), this.rows(), Number(count)));
  }

  protected chooseGuest(at: number, paxKey: string) {
    const before = this.rows()[at]!;
    const row = giveTo(this.limits(), before, paxKey);
    if (row.journeyKeys.length < before.journeyKeys.length) this.message.tell(NO_SWAP);
    else this.message.close();
    this.changeRow(at, row);
  }

  protected selectFlight(at: number, journeyKey: string, isChosen: boolean) {
    const row = this.rows()[at]!;
    const others = row.journeyKeys.filter((each) => each !== journeyKey);
    this.controls.at(at).markAsTouched();
    this.changeRow(at, { ...row, journeyKeys: isChosen ? [...others, journeyKey] : others });
  }

  private changeRow(at: number, row: PetRow) {
    this.change(this.rows().map((each, i) => (i === at ? row : each)));
  }

  private change(rows: readonly PetRow[], addPets = this.addPets()) {
    this.fill(rows, addPets);
    this.report();
  }

  /** Reports nothing unless a pet has lost its place, because the traveller hasn't changed anything. */
  private show(rows: readonly PetRow[], addPets: boolean) {
    this.fill(rows, addPets);
    const before = this.wantedPetc() ?? this.initialPetc();
    const { add, remove } = comparePets(this.pets(), before, before);
    if (add.length || remove.length) this.report();
  }

  private report() {
    this.petcChanges.emit(comparePets(this.pets(), this.initialPetc(), this.originalPetc()));
  }

  private pets() {
    const rows = this.addPets() ? this.rows() : [];
    return assignPets(rows.flatMap(({ paxKey, journeyKeys }) => journeyKeys.map((journeyKey) => ({ paxKey, journeyKey }))));
  }

  private fill(rows: readonly PetRow[], addPets: boolean) {
    this.rows.set(rows);
    this.addPets.set(addPets);
    this.fillForm();
  }

  private fillForm() {
    const rows = this.rows();
    while (this.controls.length > rows.length) this.controls.removeAt(-1);
    rows.forEach((row, at) => {
      if (at < this.controls.length) this.controls.at(at).setValue(row);
      else this.controls.push(new FormControl(row, { nonNullable: true, validators: hasFlight }));
    });
    // Adding a row has enabled the parent form, so its state is set last.
    if (this.addPets()) this.parentForm().enable();
    else this.parentForm().disable();
  }

  private guestsFor(at: number): GuestOption[] {
    const offered = guestsOffered(this.limits(), this.rows(), at);
    return this.passengers()
      .filter(({ passengerKey }) => offered.includes(passengerKey))
      .map(({ passengerKey, name }) => {
        const { restricted, reason } = this.limits().passengerRestrictedFlags[passengerKey]!;
        return {
          paxKey: passengerKey,
          name: `${name?.first ?? ''} ${name?.last ?? ''}`,
          isChosen: passengerKey === this.rows()[at]!.paxKey,
          disabled: restricted,
          reason: restricted ? guestReasons[reason] : '',
        };
      });
  }

  private flightsFor(at: number): FlightOption[] {
    return this.journeyInfos().map(({ journeyKey, destination }) => {
      const reason = whyNotOnFlight(this.limits(), this.rows(), at, journeyKey);
      return { journeyKey, destination, isChosen: this.rows()[at]!.journeyKeys.includes(journeyKey), reason: flightReasons[reason] };
    });
  }
}
