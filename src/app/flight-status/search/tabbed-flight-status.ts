/*
 * Turns the query parameters of the address into a flight search and its result into signals for
 * the template. A changed address takes two paths: through `search` into `state`, from which the
 * result groups are computed, and into the form when the form holds a different search. Retries
 * and refreshes reuse an unchanged address, so they enter the same pipeline through the `repeated`
 * subject. Until the first valid search, the groups from `before` fill the page. A timer keeps the
 * form's date in step with the calendar.
 */
import { DatePipe, NgTemplateOutlet } from '@angular/common';
import type { OnInit } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import type { Params } from '@angular/router';
import { ActivatedRoute, Router } from '@angular/router';
import { MaskitoDirective } from '@maskito/angular';
import type { MaskitoOptions } from '@maskito/core';
import dayjs from 'dayjs';
import type { Observable } from 'rxjs';
import {
  catchError,
  concat,
  distinctUntilChanged,
  filter,
  interval,
  map,
  merge,
  of,
  startWith,
  Subject,
  switchMap,
  take,
  tap,
  timeout,
} from 'rxjs';
import { ISO_DATE_FORMAT } from '../../core/config/date-formats';
import type { TripSearch } from '../../core/flight-status/status-service';
import { StatusService } from '../../core/flight-status/status-service';
import { bareFlightNumber, flightNumberValidator, isValidFlightNumber } from '../../core/model/flights/flight-number';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import type { PrimaryResources } from '../../core/model/resources';
import { MINUTE } from '../../core/model/time/time-lengths';
import { counted } from '../../core/model/wording';
import { StoreService } from '../../core/state/store-service';
import { getStationsByStationCodes } from '../../core/stations/station-helper';
import { ErrorService } from '../../platform/errors/error-service';
import { ReadAge } from '../../platform/loading/read-age';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { Spinner } from '../../ui/buttons/spinner';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { ScrollToInvalidControl } from '../../ui/form-field/scroll-to-invalid-control';
import { TextInput } from '../../ui/form-field/text-input';
import { inSlices } from '../../ui/in-slices';
import { LoadFailure } from '../../ui/page/load-failure';
import { Select } from '../../ui/select/select';
import { SelectOption } from '../../ui/select/select-option';
import { Tab } from '../../ui/tab-group/tab';
import type { SimpleTabStyle } from '../../ui/tab-group/tab-group';
import { TabGroup } from '../../ui/tab-group/tab-group';
import { FormatDateTimePipe } from '../../widgets/journey/journey-pipes';
import { sessionReady } from '../session-ready';
import { FlightStatusBase } from '../status-card/flight-status-base';
import { dateChoices } from './date-choices';
import type { FlightSearchForm } from './flight-search-address';
import { addressOfSearch, FlightStatusMenu, readSearch, searchParamsAreValid } from './flight-search-address';
import { FlightsBeforeSearch } from './flights-before-search';
import { KnownStations } from './known-stations';
import { offeredStations } from './offered-stations';
import { RecentFlightSearches } from './recent-flight-searches';
import { isSameDayAndRoute, parseFlightStatusResults } from './result-groups';
import { Reverse } from './reverse';
import { StationSelect } from './station-select';

/** The progress of a search. */
export interface FlightStatusSearchState {
  searching: boolean;
  /** Set once the search has succeeded. */
  results?: FlightStatusResult[];
  /** When the results were read. */
  readAt?: Date;
  failed?: boolean;
}

/**
 * What `search` receives, both for a changed address and for a repeat. Searches that come from the
 * address leave `isQuiet` unset, so they clear the old results at once.
 */
interface RepeatedSearch {
  params: Params;
  /** Leaves the results on screen until there are new ones. */
  isQuiet?: boolean;
}

/**
 * In milliseconds: how long filling in the form waits for the stations.
 */
const LONGEST_WAIT = 10_000;
const IDLE: FlightStatusSearchState = { searching: false };

/**
 * A function rather than a constant, because the page can stay open past midnight and has to read
 * the clock again.
 */
const today = () => dayjs().format(ISO_DATE_FORMAT);
/**
 * Being non-nullable, the control returns to its initial value on `reset()` instead of to null, so
 * code that reads the form can rely on strings.
 */
const aControl = (initial = '') => new FormControl(initial, { nonNullable: true, validators: Validators.required });

/**
 * Searches for flights by route or number, and shows the results. The address defines the search, and the form only writes to the address.
 */
@Component({
  selector: 'shared-tabbed-flight-status',
  imports: [
    ButtonsPrimary,
    DatePipe,
    FieldLabel,
    FlightStatusBase,
    FormatDateTimePipe,
    FormField,
    LoadFailure,
    MaskitoDirective,
    NgTemplateOutlet,
    ReactiveFormsModule,
    Reverse,
    ScrollToInvalidControl,
    Select,
    SelectOption,
    Spinner,
    StationSelect,
    Tab,
    TabGroup,
    TextInput,
  ],
  providers: [FlightsBeforeSearch, KnownStations],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './tabbed-flight-status.html',
  styleUrls: ['../../ui/buttons/swap-button.css', './tabbed-flight-status.css'],
})
export class TabbedFlightStatus implements OnInit {
  private readonly status = inject(StatusService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);
  private readonly recentSearches = inject(RecentFlightSearches);
  /**
   * Provided by this component, as is `KnownStations`, so both are created and destroyed together
   * with it.
   */
  private readonly before = inject(FlightsBeforeSearch);
  protected readonly stations = inject(KnownStations);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);

  readonly tabGroupSimpleStyleDetails = input<SimpleTabStyle>({ textColor: 'dark', backgroundColor: 'transparent' });

  protected readonly menu = FlightStatusMenu;
  protected readonly counted = counted;
  protected readonly isSameDayAndRoute = isSameDayAndRoute;
  /** Tickets often print a blank after the carrier code. */
  protected readonly withoutBlanks: MaskitoOptions = { mask: /^\S*$/ };
  protected readonly selectedMenuOption = signal(FlightStatusMenu.Route);
  protected readonly form = new FormGroup({
    origin: aControl(),
    destination: aControl(),
    date: aControl(today()),
    flightNumber: new FormControl('', {
      nonNullable: true,
      validators: Validators.required,
      asyncValidators: flightNumberValidator,
    }),
  });
  /**
   * `requireSync` throws unless a value arrives during subscription, and `startWith(null)`
   * supplies that one. The emitted value is ignored in favour of `getRawValue()`, which also
   * includes disabled controls.
   */
  private readonly values = toSignal(
    this.form.valueChanges.pipe(
      startWith(null),
      map(() => this.form.getRawValue()),
    ),
    { requireSync: true },
  );

  private readonly resources = toSignal(this.store.primaryResourcesNullable$);
  protected readonly originStations = computed(() => offeredStations(this.resources(), 'origin', this.values()));
  protected readonly destinationStations = computed(() => offeredStations(this.resources(), 'destination', this.values()));

  /**
   * The day the form takes for today. `followToday` compares it with the clock, and changing it
   * recomputes `dates`.
   */
  private readonly day = signal(today());
  protected readonly dates = computed(() => dateChoices(this.day(), this.values().date));

  // The outlet emits the old address again when the page is shown again.
  private readonly params$ = this.route.queryParams.pipe(
    distinctUntilChanged((one, other) => JSON.stringify(one) === JSON.stringify(other)),
  );
  /** The outlet leaves the route's snapshot as it was when the page was entered. */
  private readonly params = toSignal(this.params$, { initialValue: {} });
  /**
   * Carries searches for an address that hasn't changed, which `distinctUntilChanged` would
   * otherwise swallow.
   */
  private readonly repeated = new Subject<RepeatedSearch>();
  /**
   * Becomes true with the first valid search and stays so, which removes the groups of `before`
   * from the results.
   */
  private readonly searched = signal(false);
  /**
   * Renewed after a successful search, so a failed one doesn't make old results count as fresh.
   */
  private readonly lastSearch = new ReadAge(MINUTE);
  /**
   * `toSignal` subscribes while the fields are being initialised, and the route emits its
   * parameters at once, so a search can start right here. Fields that `search` uses, such as
   * `searched` and `lastSearch`, must therefore be declared above. `switchMap` drops a search that
   * is still running when another begins, so a late answer can't replace a newer one.
   */
  protected readonly state = toSignal(
    merge(this.params$.pipe(map((params): RepeatedSearch => ({ params }))), this.repeated).pipe(switchMap((each) => this.search(each))),
    { initialValue: IDLE },
  );
  /** The groups that contain flights. */
  protected readonly statusResults = computed(() =>
    [...parseFlightStatusResults(this.state().results ?? []), ...(this.searched() ? [] : this.before.groups())].filter(
      ({ flights }) => flights.length,
    ),
  );

  /**
   * The groups are flattened because the slices are taken across all flights, not per group.
   * `drawnGroups` puts the flights back into their groups.
   */
  private readonly drawn = inSlices(
    computed(() => this.statusResults().flatMap(({ flights }) => flights)),
    6,
  );
  /**
   * Matches flights by object identity, so `statusResults` and `drawn` must share the same
   * objects. With groups of 4 and 5 flights and the first 6 drawn, the second group holds 2.
   * Groups without a drawn flight are left out.
   */
  protected readonly drawnGroups = computed(() => {
    const drawn = new Set(this.drawn());
    const groups = this.statusResults().map((group) => ({ ...group, flights: group.flights.filter((flight) => drawn.has(flight)) }));
    return groups.filter(({ flights }) => flights.length);
  });

  ngOnInit() {
    const { queryParams } = this.route.snapshot;
    // Parameters that don't form a valid search are removed. Replacing the history entry keeps the
    // Back button from returning to them.
    if (Object.keys(queryParams).length && !searchParamsAreValid(queryParams)) void this.goTo({}, true);
    // Both sources lead to the same check, which does nothing while the day is unchanged.
    merge(interval(MINUTE), this.store.appIsOpen$)
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe(() => this.followToday());
    // Must be subscribed before the form is filled in from the address below, so that a flight
    // number from there also makes the route optional.
    this.form.controls.flightNumber.valueChanges.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(() => this.requireRoute());
    // Skips an address that the form already matches, as after a submit. A newer address cancels
    // the wait for the stations of an earlier one.
    this.params$
      .pipe(
        filter(searchParamsAreValid),
        filter((params) => !this.asksFor(params)),
        // If this is the first page of the app, the stations load later than the page.
        switchMap((params) => this.stationsKnown().pipe(map((resources) => ({ params, resources })))),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(({ params, resources }) => this.updateFormFromQueryParams(params, resources));
  }

  protected onSubmit() {
    // Comes first, so that a form left open overnight doesn't send yesterday's date when the
    // traveller never chose one.
    this.followToday();
    // Shows an error at each field that is missing.
    this.form.markAllAsTouched();
    // After a failure, navigating to the same address would emit no new parameters and nothing
    // would happen, so the search is repeated directly.
    if (this.state().failed && this.asksFor(this.params())) this.searchAgain();
    else void this.goTo(addressOfSearch(this.selectedMenuOption(), this.form.getRawValue()));
  }

  protected onSwapStations() {
    const { origin, destination } = this.form.getRawValue();
    this.form.patchValue({ origin: destination, destination: origin });
  }

  /** Clears the form, even when the traveller presses the tab that is already shown. */
  protected updateSelectedMenuOption(option: unknown) {
    // Keeps the day, and whether the traveller has chosen it.
    for (const name of ['origin', 'destination', 'flightNumber'] as const) this.form.controls[name].reset();
    // `onSubmit` marks the date as touched too, and the date isn't reset above. This clears that
    // mark but leaves its pristine state, on which `followToday` relies.
    this.form.markAsUntouched();
    this.selectedMenuOption.set(option as FlightStatusMenu);
  }

  /** Repeats the search in the address. Before the first search, reads the booked flights again. */
  searchAgain() {
    const params = this.params();
    if (searchParamsAreValid(params)) this.repeated.next({ params });
    else if (!this.searched()) this.before.refresh({ isAsked: true });
  }

  /** Replaces flights that are older than a minute. If that fails, they stay, and the page shows how old they are. */
  refresh() {
    // `readAt` is missing while a search runs and after one has failed, so neither is refreshed
    // here.
    if (!this.searched()) this.before.refresh();
    else if (this.state().readAt && this.lastSearch.isTooOld()) this.repeated.next({ params: this.params(), isQuiet: true });
  }

  /** After midnight, the form moves on to the new day unless the traveller has chosen one. */
  private followToday() {
    const [before, now] = [this.day(), today()];
    if (now === before) return;
    this.day.set(now);
    const { date } = this.form.controls;
    // `setValue` leaves the control pristine, so the date can move on again the next night. A date
    // from the address is pristine as well, but stays if it differs from the old day: with May 1
    // turning into May 2, a search for May 3 is kept.
    if (date.pristine && date.value === before) date.setValue(now);
  }

  private updateFormFromQueryParams(params: Params, resources: PrimaryResources | null) {
    const { origin, destination, date, flightNumber } = readSearch(params);
    // A code without a matching station becomes an empty field instead of a value the traveller
    // can't see in the list.
    const known = (code: string) => (getStationsByStationCodes(resources, [code]).length ? code : '');
    const route = { origin: known(origin), destination: known(destination) };
    // The route tab needs both stations. If only the origin is known, the flight number tab opens,
    // even when the address has no number.
    this.selectedMenuOption.set(route.origin && route.destination ? FlightStatusMenu.Route : FlightStatusMenu.FlightNumber);
    this.form.setValue({ ...route, date, flightNumber });
  }

  private search({ params, isQuiet }: RepeatedSearch): Observable<FlightStatusSearchState> {
    // Returns before `searched` is set, so the flights of `before` remain for an address without a
    // search.
    if (!searchParamsAreValid(params)) return of(IDLE);
    this.searched.set(true);
    const search$ = this.getTripInformation(readSearch(params));
    // Drops the searching and failed states, so that `state` keeps its last results until new ones
    // arrive.
    return isQuiet ? search$.pipe(filter(({ results }) => !!results)) : search$;
  }

  private getTripInformation({ origin, destination, date, flightNumber }: FlightSearchForm): Observable<FlightStatusSearchState> {
    const search = {
      origin,
      destination,
      beginDate: `${date}T00:00:00`,
      endDate: `${date}T23:59:59`,
      // In a search by route, an invalid number would hide the route's flights.
      flightNumber: isValidFlightNumber(flightNumber.toUpperCase()) ? bareFlightNumber(flightNumber) : '',
    };
    // Results pass on only after their stations have been read, so a failure there fails the whole
    // search. `catchError` sits inside this inner stream: an error that reached `toSignal` would
    // make `state()` throw and end later searches. It also catches the timeout of `sessionReady`.
    const found$ = sessionReady(this.store).pipe(
      switchMap(() => this.findFlights(search)),
      switchMap((results) => this.stations.getStationInformation(results).pipe(map(() => results))),
      tap((results) => {
        this.lastSearch.renew();
        this.recentSearches.storeInRecentSearches(results);
      }),
      map((results) => ({ searching: false, results, readAt: new Date() })),
      catchError((failure: unknown) => {
        this.errors.processError(failure);
        return of({ searching: false, failed: true });
      }),
    );
    // The first state has no results, which empties the list as soon as a search starts.
    return concat(of({ searching: true }), found$);
  }

  /** Many travellers leave out the "Q" of "Q3807". If no flight has the number 3807, they mean 807. */
  private findFlights(search: TripSearch): Observable<FlightStatusResult[]> {
    // Takes the digits after a leading 3, provided they don't start with 0: "3807" gives "807",
    // while "3", "3012" and "807" give undefined. Without a shorter number, an empty result stands
    // and no second request is sent.
    const [, shorter] = /^3([1-9]\d*)$/.exec(search.flightNumber ?? '') ?? [];
    return this.status
      .getTripInformationSearch(search)
      .pipe(
        switchMap((results) =>
          results.length || !shorter ? of(results) : this.status.getTripInformationSearch({ ...search, flightNumber: shorter }),
        ),
      );
  }

  /**
   * Gives null after the wait instead of an error, which would end the subscription in `ngOnInit`,
   * and later addresses would no longer fill in the form.
   */
  private stationsKnown(): Observable<PrimaryResources | null> {
    return this.store.primaryResources$.pipe(take(1), timeout({ first: LONGEST_WAIT, with: () => of(null) }));
  }

  /** Whether the form contains the same search as the address. */
  private asksFor(params: Params) {
    // Compares text, so the keys must also be in the same order to count as equal.
    return JSON.stringify(addressOfSearch(this.selectedMenuOption(), this.form.getRawValue())) === JSON.stringify(params);
  }

  /** A flight number makes the route optional. */
  private requireRoute() {
    const { origin, destination, flightNumber } = this.form.controls;
    for (const control of [origin, destination]) {
      // Validators are removed by reference, so this must be the same `Validators.required` that
      // `aControl` sets. Adding one that is already present has no effect, which makes repeated
      // calls harmless.
      if (flightNumber.value) control.removeValidators(Validators.required);
      else control.addValidators(Validators.required);
      // Changed validators don't take effect until the control is validated again.
      control.updateValueAndValidity();
    }
  }

  /**
   * Without commands, the path stays the same. The given parameters replace all current ones, so
   * an empty object clears the search.
   */
  private goTo(queryParams: Params, replaceUrl = false) {
    return this.router.navigate([], { relativeTo: this.route, queryParams, replaceUrl });
  }
}
