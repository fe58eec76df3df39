import { computed, inject, Injectable, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { BehaviorSubject, catchError, concat, EMPTY, first, forkJoin, last, map, merge, of, Subject, switchMap, take, tap } from 'rxjs';
import { BookingInitService } from '../../core/api/booking-init-service';
import { dataOf, failureOf } from '../../core/api/failure';
import { StatusService } from '../../core/flight-status/status-service';
import type { Booking } from '../../core/model/booking/booking';
import { getPassengerKeysFromBooking } from '../../core/model/booking/booking-keys';
import { getEditJourneyInfo } from '../../core/model/flights/journey-restrictions';
import { SsrService } from '../../core/requests/ssr-service';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { tripMessage } from '../../platform/notifications/trip-message';
import type { AssistanceSsr, ByPassenger, OfferedAssistance } from './assistance-changes';
import {
  codesIn,
  getAssistanceChanges,
  getAssistanceTitles,
  getBookedAssistance,
  getSsrsPerPassenger,
  getUnavailable,
  isSameRequest,
  withoutSplitWheelchairs,
} from './assistance-changes';
import { isMobilitySsr } from './assistance-codes';
import { buildManifestComment } from './manifest-comment';

/** Which journeys to load, and the requests that the page has kept from an earlier visit. */
interface Wanted {
  restrictToEditable: boolean;
  kept: ByPassenger<readonly AssistanceSsr[]>;
}

const mapGuests = <T, U>(values: ByPassenger<T>, map: (passengerKey: string, value: T) => U): ByPassenger<U> =>
  Object.fromEntries(Object.entries(values).map(([passengerKey, value]) => [passengerKey, map(passengerKey, value!)]));

/** Keeps the assistance that guests want until it is saved, and the assistance they can request. */
@Injectable({ providedIn: 'root' })
export class SpecialAssistanceService {
  private readonly store = inject(StoreService);
  private readonly session = inject(BookingInitService);
  private readonly ssrService = inject(SsrService);
  private readonly statusService = inject(StatusService);
  private readonly errorService = inject(ErrorService);
  private readonly tell = tripMessage();

  private readonly stateCell = signal<'loading' | 'ready' | 'failed'>('loading');
  /**
   * Nothing is saved unless this is "ready": an empty list means that the guest wants nothing, and saving it would remove a booked
   * wheelchair.
   */
  readonly state = this.stateCell.asReadonly();
  private readonly ssrsToSaveCell = signal<ByPassenger<readonly AssistanceSsr[]>>({});
  readonly ssrsToSave = this.ssrsToSaveCell.asReadonly();
  private readonly ssrsAvailableCell = signal<ByPassenger<OfferedAssistance>>({});
  readonly ssrsAvailableByPassenger = this.ssrsAvailableCell.asReadonly();
  private readonly lostCell = signal<ByPassenger<readonly string[]>>({});
  /** The codes that guests had requested for other flights, and that none of the current flights offers online. */
  readonly lostRequests = this.lostCell.asReadonly();
  private readonly bookedCell = signal<ByPassenger<AssistanceSsr[]>>({});
  private readonly mobilityCell = signal<ByPassenger<boolean>>({});
  /** The guests who need help getting around, and whether they had said which help at the last validation. */
  readonly mobilitySsrPax = this.mobilityCell.asReadonly();
  private readonly incompleteCell = signal<ByPassenger<true>>({});
  /** The guests who have ticked a box but not made the required choice below it. */
  readonly incompleteSelectionPax = this.incompleteCell.asReadonly();
  private readonly editableCell = signal<readonly string[]>([]);
  /** The journeys whose assistance is loaded and saved. */
  readonly editableJourneys = this.editableCell.asReadonly();
  /** Whether every request is for all flights that offer it. */
  readonly isForAllFlights = computed(() =>
    Object.entries(this.ssrsToSave()).every(([passengerKey, ssrs]) => !this.forOtherFlights(passengerKey, ssrs!).length),
  );

  /** The kinds of assistance each guest has on the booking. */
  readonly specialAssistanceTitlesByPassenger$ = this.store.booking$.pipe(map(getAssistanceTitles));

  private readonly loads = new Subject<Wanted>();
  private wanted: Wanted = { restrictToEditable: false, kept: {} };
  private readonly isLoading = new BehaviorSubject(false);

  constructor() {
    const ends = this.store.bookingReset$.pipe(map(() => null));
    merge(this.loads, ends)
      .pipe(
        tap((wanted) => {
          this.forget();
          this.isLoading.next(!!wanted);
        }),
        switchMap((wanted) => (wanted ? this.load(wanted) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe();
  }

  /**
   * Loads the booked and the available assistance; with `restrictToEditable` only for journeys that can still be changed. Requests what is
   * in `kept` for all flights that offer it, even if it was chosen for other flights.
   */
  init(restrictToEditable = false, kept: ByPassenger<readonly AssistanceSsr[]> = {}) {
    this.wanted = { restrictToEditable, kept };
    this.loads.next(this.wanted);
  }

  /** Tries again after a failure. Keeps the current requests, since another person may have taken a guest's place in the meantime. */
  again() {
    this.init(this.wanted.restrictToEditable, this.keptRequests());
  }

  addSpecialAssistanceSsr(passengerKey: string, ssrs: readonly AssistanceSsr[]) {
    this.changeWishes(passengerKey, (wishes) => [...wishes, ...ssrs]);
  }

  /** Drops all of the guest's requests for these kinds, whatever their keys. */
  removeSpecialAssistanceSsr(passengerKey: string, ssrs: readonly Pick<AssistanceSsr, 'ssrCode'>[]) {
    this.changeWishes(passengerKey, (wishes) => wishes.filter((wish) => !ssrs.some(({ ssrCode }) => ssrCode === wish.ssrCode)));
  }

  /** Clears the guest's requests, for example when another person takes the guest's place. */
  removeAllSpecialAssistanceSsrs(passengerKey: string) {
    if (!passengerKey) return;
    this.changeWishes(passengerKey, () => []);
    this.lostCell.update((lost) => ({ ...lost, [passengerKey]: [] }));
    this.setMobilitySsr(passengerKey, false);
    this.setIncompleteSelection(passengerKey, false);
  }

  /** The requests that ticking a box makes: one for each journey on which the service is available or already booked. */
  getRequests(passengerKey: string, code: string): AssistanceSsr[] {
    const offered = this.ssrsAvailableByPassenger()[passengerKey]?.[code] ?? [];
    const isOffered = (journeyKey: string) => offered.some((offer) => offer.journeyKey === journeyKey);
    // A guest who unticks a box by mistake must be able to get back a service that is no longer on offer.
    const booked = this.bookedCell()[passengerKey]?.filter((ssr) => ssr.ssrCode === code && !isOffered(ssr.journeyKey)) ?? [];
    return [...offered, ...booked];
  }

  updateOtherDisabilityNote(passengerKey: string, ssrKeys: readonly string[], note: string) {
    this.changeWishes(passengerKey, (wishes) => wishes.map((wish) => (ssrKeys.includes(wish.ssrKey) ? { ...wish, note } : wish)));
  }

  setMobilitySsr(passengerKey: string, isWanted: boolean) {
    this.mobilityCell.update(({ [passengerKey]: _, ...others }) => (isWanted ? { ...others, [passengerKey]: true } : others));
  }

  setIncompleteSelection(passengerKey: string, isIncomplete: boolean) {
    this.incompleteCell.update(({ [passengerKey]: _, ...others }) => (isIncomplete ? { ...others, [passengerKey]: true } : others));
  }

  /** Checks that all guests who need help getting around have said which help, and marks those who haven't. */
  validateSubOptions(): boolean {
    const hasChosen = (guest: string) => !!this.ssrsToSave()[guest]?.some(({ ssrCode }) => isMobilitySsr(ssrCode));
    const asking = Object.keys(this.mobilitySsrPax()).map((guest) => [guest, hasChosen(guest)] as const);
    const incomplete = Object.keys(this.incompleteSelectionPax()).map((guest) => [guest, false] as const);
    const judged = Object.fromEntries([...asking, ...incomplete]);
    this.mobilityCell.set(judged);
    return Object.values(judged).every(Boolean);
  }

  getAssistanceChanges(booking: Booking) {
    return getAssistanceChanges(getBookedAssistance(booking, this.editableJourneys()), this.ssrsToSave());
  }

  hasUnsavedChanges(booking: Booking) {
    return this.state() === 'ready' && Object.values(this.getAssistanceChanges(booking)).some((ssrs: AssistanceSsr[]) => ssrs.length > 0);
  }

  /**
   * Saves the differences from the booking. Emits once, even if there are none. Waits for the load first, because requests from an earlier
   * visit are only restored then. If the load has failed and the booking lacks one of these requests, tries again, and fails if that fails
   * too: nobody may lose a wheelchair without being told. If the page couldn't name the requests that the flights don't offer, a message does.
   */
  saveAssistanceSsrs(booking: Booking): Observable<unknown> {
    const loaded$ = this.isLoading.pipe(first((isLoading) => !isLoading));
    // At the press, because the names are written before the assistance, and the requests may have loaded by then.
    const wasShown = this.state() === 'ready';
    return loaded$.pipe(
      switchMap(() => {
        if (!this.isRequestMissing(booking)) return of(null);
        this.again();
        return loaded$;
      }),
      switchMap(() => {
        if (this.isRequestMissing(booking)) throw failureOf({ message: 'The requested assistance could not be added.' });
        if (this.state() !== 'ready') return of(null);
        if (!wasShown) this.tellOfUnavailable();
        const { ssrsToAdd, ssrsToRemove, ssrsToUpdate } = this.getAssistanceChanges(booking);
        // One after the other, because a guest can have only one kind of wheelchair at a time.
        const requests = concat(this.removeSsrsFromBooking(ssrsToRemove), this.addSsrsToBooking(ssrsToAdd)).pipe(last());
        return forkJoin([requests, ...this.updateSsrsOnBooking(ssrsToUpdate)]);
      }),
    );
  }

  removeSsrsFromBooking(ssrs: readonly AssistanceSsr[]): Observable<unknown> {
    if (!ssrs.length) return of(null);
    const ssrKeys = ssrs.map(({ ssrKey }) => ssrKey);
    return this.session.waitForToken().pipe(switchMap((dotrezToken) => this.ssrService.vexaRemoveSsrsGraph({ dotrezToken, ssrKeys })));
  }

  addSsrsToBooking(ssrs: readonly AssistanceSsr[]): Observable<unknown> {
    if (!ssrs.length) return of(null);
    const keys = ssrs.map(({ ssrKey, note }) => ({ ssrKey, count: 1, note: note ?? undefined }));
    return this.session
      .waitForToken()
      .pipe(switchMap((dotrezToken) => this.ssrService.vexaAddSsrsGraph({ dotrezToken, ssrKeys: { keys } })));
  }

  updateSsrsOnBooking(ssrs: readonly AssistanceSsr[]): Observable<unknown>[] {
    return ssrs.flatMap(({ ssrKey, note }) => this.ssrService.updateSsrNote([ssrKey], note ?? ''));
  }

  /** The notes for the crew, from the booking as it is after the save. */
  buildManifestComment(booking: Booking) {
    return buildManifestComment(booking, this.editableJourneys());
  }

  private load({ restrictToEditable, kept }: Wanted) {
    return this.store.booking$.pipe(
      take(1),
      switchMap((booking) =>
        forkJoin([
          this.ssrService.getSsrAvailability({ passengerKeys: getPassengerKeysFromBooking(booking) }),
          restrictToEditable ? this.findEditable(booking) : of(booking.journeys.map(({ journeyKey }) => journeyKey)),
        ]).pipe(
          tap(([answer, journeyKeys]) => {
            const { ssrAvailability } = dataOf(answer);
            if (!ssrAvailability) throw failureOf({ message: 'The answer holds no offers.' });
            // The booking may have changed while the offers were loading.
            const latest = this.store.snapshot().booking ?? booking;
            const booked = getBookedAssistance(latest, journeyKeys);
            this.editableCell.set(journeyKeys);
            this.bookedCell.set(booked);
            this.ssrsAvailableCell.set(getSsrsPerPassenger(latest, ssrAvailability, journeyKeys));
            // A guest whose place another person took in the meantime starts without requests.
            const wishes = { ...kept, ...this.ssrsToSave() };
            this.ssrsToSaveCell.set({
              ...mapGuests(booked, (guest, ssrs) => [...ssrs, ...this.forOtherFlights(guest, withoutSplitWheelchairs(ssrs))]),
              ...mapGuests(wishes, (guest, ssrs) => this.renew(guest, ssrs)),
            });
            this.lostCell.set(mapGuests(wishes, (guest, ssrs) => codesIn(ssrs).filter((code) => !this.getRequests(guest, code).length)));
            const moving = Object.entries(this.ssrsToSave()).filter(([, ssrs]) => ssrs?.some(({ ssrCode }) => isMobilitySsr(ssrCode)));
            this.mobilityCell.set(Object.fromEntries(moving.map(([passengerKey]) => [passengerKey, true])));
            this.stateCell.set('ready');
            this.isLoading.next(false);
          }),
        ),
      ),
      catchError((error: unknown) => {
        this.stateCell.set('failed');
        this.isLoading.next(false);
        this.errorService.processError(error);
        return EMPTY;
      }),
    );
  }

  /** The requests from an earlier visit, without those of guests whose place another person has taken since. */
  private keptRequests() {
    return { ...this.wanted.kept, ...this.ssrsToSave() };
  }

  /** Whether the load has failed and a guest's request from an earlier visit isn't on the booking. */
  private isRequestMissing(booking: Booking): boolean {
    if (this.state() !== 'failed') return false;
    const kept = this.keptRequests();
    return Object.entries(getBookedAssistance(booking)).some(([guest, booked]) => {
      const codes = codesIn(booked!);
      return codesIn(kept[guest] ?? []).some((code) => !codes.includes(code));
    });
  }

  private tellOfUnavailable() {
    const { passengers = [], journeys = [] } = this.store.snapshot().booking ?? {};
    const services = passengers.flatMap(({ value: { passengerKey, name } }) =>
      getUnavailable(this.ssrsToSave()[passengerKey] ?? [], this.lostRequests()[passengerKey] ?? [], journeys).map(
        ({ flights, titles }) => `${titles.join(', ')} for ${name?.first ?? 'a Guest'} on ${flights}`,
      ),
    );
    if (services.length) void this.tell(`Not available online: ${services.join('; ')}. Please contact Guest Support.`);
  }

  /** A guest's requests from an earlier visit, for the current flights. */
  private renew(passengerKey: string, ssrs: readonly AssistanceSsr[]): AssistanceSsr[] {
    return codesIn(ssrs).flatMap((code) => {
      const note = ssrs.find(({ ssrCode }) => ssrCode === code)?.note;
      return this.getRequests(passengerKey, code).map((request) => ({ ...request, note }));
    });
  }

  /** The same requests, for the flights that don't have them yet. */
  private forOtherFlights(passengerKey: string, ssrs: readonly AssistanceSsr[]): AssistanceSsr[] {
    return this.renew(passengerKey, ssrs).filter((request) => !ssrs.some((ssr) => isSameRequest(ssr, request)));
  }

  private findEditable({ journeys }: Booking): Observable<string[]> {
    const editable = journeys.map((journey) =>
      this.statusService
        .getTripInformationByJourney(journey)
        .pipe(map((status) => (getEditJourneyInfo(journey, status).canEdit ? [journey.journeyKey] : []))),
    );
    return journeys.length ? forkJoin(editable).pipe(map((keys) => keys.flat())) : of([]);
  }

  private forget() {
    this.stateCell.set('loading');
    this.ssrsToSaveCell.set({});
    this.ssrsAvailableCell.set({});
    this.lostCell.set({});
    this.bookedCell.set({});
    this.mobilityCell.set({});
    this.incompleteCell.set({});
    this.editableCell.set([]);
  }

  private changeWishes(passengerKey: string, change: (wishes: readonly AssistanceSsr[]) => readonly AssistanceSsr[]) {
    this.ssrsToSaveCell.update((all) => ({ ...all, [passengerKey]: change(all[passengerKey] ?? []) }));
  }
}
