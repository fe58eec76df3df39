import { computed, inject, Injectable, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { BehaviorSubject, Observable } from 'rxjs';
import {
  catchError,
  combineLatest,
  defaultIfEmpty,
  defer,
  EMPTY,
  exhaustMap,
  filter,
  forkJoin,
  map,
  of,
  Subject,
  switchMap,
  take,
  takeUntil,
  tap,
  throwError,
  throwIfEmpty,
} from 'rxjs';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { LoyaltyStoreService } from '../../core/account/loyalty-store-service';
import { LoyaltyTier } from '../../core/model/booking/booking-codes';
import type {
  ChoiceBenefit,
  ChoiceBenefitsResponse,
  GuestBenefitResponse,
  LevelBenefits,
  LoyaltyLevels,
  SelectedChoiceBenefitInfo,
} from '../../core/model/select-benefits';
import { ChoiceBenefitCode } from '../../core/model/select-benefits';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { LoyaltyBenefitsService } from '../loyalty-benefits-service';
import { getLevelYearKey, isConfirmed } from './benefit-states';
import { findOffer, selectedBenefitInfo } from './selected-benefit-info';

type Picks = ReadonlyMap<string, ChoiceBenefit>;

interface Outcome {
  pick: ChoiceBenefit;
  error?: unknown;
}

/** The member has already made some of the choices differently, for example in another tab. These picks are gone. */
export class ChosenOtherwise extends Error {
  constructor(readonly picks: readonly ChoiceBenefit[]) {
    super('Another benefit has already been chosen.');
  }
}

const noLevels: LoyaltyLevels = { levels: [] };
const noOffers: ReadonlyMap<number, LevelBenefits> = new Map();

/** Loads everything that a member needs for choosing benefits, keeps the unconfirmed picks, and confirms them. */
@Injectable({ providedIn: 'root' })
export class SelectBenefitsService {
  private readonly loyalty = inject(LoyaltyService);
  private readonly benefits = inject(LoyaltyBenefitsService);
  private readonly loyaltyStore = inject(LoyaltyStoreService);
  private readonly store = inject(StoreService);
  private readonly errors = inject(ErrorService);

  private readonly tier = toSignal(this.loyaltyStore.loyaltyTierSubject, { requireSync: true });
  private readonly earn = toSignal(this.loyaltyStore.loyaltyEarnSubject, { requireSync: true });
  private readonly levels = toSignal(this.loyaltyStore.loyaltyLevelsSubject, { requireSync: true });
  private readonly offers = toSignal(this.loyaltyStore.benefitsPerLevelSubject, { requireSync: true });
  private readonly haveLoadsEnded = signal(false);

  /** True once everything that this service can load is there or has failed. The level and the points may arrive later. */
  readonly dataLoaded = this.haveLoadsEnded.asReadonly();
  readonly currentTier = computed(() => this.tier()?.level ?? LoyaltyTier.Member);
  /** 0 if the points couldn't be loaded. */
  readonly currentLoyaltyEarn = computed(() => Math.max(0, this.earn()?.qualifyingPoints ?? 0));
  readonly allLevels = computed(() => this.levels() ?? noLevels);
  /** By level id. */
  readonly benefitsPerLevel = computed(() => this.offers() ?? noOffers);
  /** The choice for which the member is picking a benefit. */
  readonly activeChoiceBenefit = signal<ChoiceBenefit | null>(null);
  private readonly picks = signal<Picks>(new Map());
  /** The member's unconfirmed picks, by level and year. */
  readonly pendingSelections = this.picks.asReadonly();

  private readonly signedOut$ = this.store.authenticated$.pipe(filter((authenticated) => authenticated === false));
  private readonly loads = new Subject<void>();
  private readonly listings = new Subject<void>();

  constructor() {
    this.loads.pipe(exhaustMap(() => this.load().pipe(takeUntil(this.signedOut$)))).subscribe(() => this.haveLoadsEnded.set(true));
    this.listings
      .pipe(switchMap(() => this.readSelected().pipe(takeUntil(this.signedOut$))))
      .subscribe((selected) => this.loyaltyStore.selectedChoiceBenefitInfoSubject.next(selected));
    this.signedOut$.subscribe(() => {
      this.haveLoadsEnded.set(false);
      this.activeChoiceBenefit.set(null);
      this.clearAllPendingSelections();
    });
  }

  /** Loads whatever is missing in the loyalty store, and the member's choices each time. The level and the points are loaded at sign-in. */
  loadSelectBenefitData() {
    this.loads.next();
  }

  /** Loads the benefits that the member has chosen. With `force`, loads them again. */
  loadSelectedChoiceBenefitInfo(force = false) {
    if (force || !this.loyaltyStore.selectedChoiceBenefitInfoSubject.value) this.listings.next();
  }

  getLevelBenefits(levelId: number): LevelBenefits | undefined {
    return this.benefitsPerLevel().get(levelId);
  }

  /** Picks a benefit for the active choice. Without a code, removes the pick. */
  selectBenefit(code?: ChoiceBenefitCode) {
    const choice = this.activeChoiceBenefit();
    if (!choice) return;
    if (code) {
      const selectedUuid = findOffer(this.benefitsPerLevel(), choice.level, code)?.uuid;
      this.picks.update((picks) => new Map(picks).set(getLevelYearKey(choice.level, choice.levelYear), { ...choice, selectedUuid }));
    } else {
      this.clearPendingSelection(choice.level, choice.levelYear);
    }
    this.activeChoiceBenefit.set(null);
  }

  clearPendingSelection(level: number, levelYear: string) {
    const cleared = getLevelYearKey(level, levelYear);
    this.picks.update((picks) => new Map([...picks].filter(([key]) => key !== cleared)));
  }

  clearAllPendingSelections() {
    this.picks.set(new Map());
  }

  /** Confirms all picks, which is final. After a failure, only the picks that the airline hasn't accepted are left. */
  confirmAllPendingSelections(): Observable<void> {
    return defer(() => {
      const sent = [...this.picks().values()];
      if (!sent.length) return of(undefined);
      if (sent.some(({ selectedUuid }) => !selectedUuid)) return throwError(() => new Error('Select benefit payload is invalid'));
      return forkJoin(sent.map((pick) => this.confirm(pick))).pipe(
        switchMap((outcomes) => {
          const failure$ = this.settle(outcomes);
          if (outcomes.some(({ error }) => error))
            return failure$.pipe(switchMap((failure) => (failure ? throwError(() => failure) : of(undefined))));
          failure$.subscribe();
          return of(undefined);
        }),
      );
    });
  }

  /**
   * Whether the member has chosen the discount for a fellow traveller. Never fails: if the choice can't be read, the answer is yes, because
   * the airline knows whether there is a discount to give.
   */
  hasBuddyDiscountSelected(): Observable<boolean> {
    return defer(() => {
      if (!this.store.snapshot().authenticated) return of(false);
      const selected = this.loyaltyStore.selectedChoiceBenefitInfoSubject.value;
      // The member may have chosen it on the airline's website since then.
      if (selected?.some(({ benefitName }) => benefitName === ChoiceBenefitCode.BDDY)) return of(true);
      return this.readChoices().pipe(
        filter((benefits) => !!benefits),
        switchMap(({ choiceBenefits }) => this.readGuestBenefits(choiceBenefits)),
        map((answers) => answers.some(({ guestBenefit }) => guestBenefit?.BenefitName === ChoiceBenefitCode.BDDY)),
        catchError(() => EMPTY),
        defaultIfEmpty(true),
      );
    });
  }

  /** Emits once, when all requests have ended. */
  private load(): Observable<unknown> {
    const { loyaltyLevelsSubject, benefitsPerLevelSubject, selectBenefitsSubject } = this.loyaltyStore;
    // What is there stays on screen while the choices are read again.
    if (!benefitsPerLevelSubject.value || !selectBenefitsSubject.value) this.haveLoadsEnded.set(false);
    const offers = once(loyaltyLevelsSubject, this.loyalty.getLoyaltyLevels()).pipe(
      switchMap(({ levels }) => once(benefitsPerLevelSubject, this.readOffers(levels))),
      tap(() => this.loadSelectedChoiceBenefitInfo()),
      catchError((error: unknown) => this.report(error)),
    );
    return forkJoin([offers, this.readChoices()]);
  }

  private readChoices(): Observable<ChoiceBenefitsResponse | null> {
    const idsOf = (benefits: ChoiceBenefitsResponse | null) => (benefits?.choiceBenefits ?? []).filter(isConfirmed).map(({ id }) => id);
    const before = this.loyaltyStore.selectBenefitsSubject.value;
    return this.loyalty.getSelectBenefits().pipe(
      tap((now) => {
        // The member has chosen another benefit elsewhere.
        if (before && now && idsOf(now).join() !== idsOf(before).join()) this.loadSelectedChoiceBenefitInfo(true);
      }),
    );
  }

  private readOffers(levels: LoyaltyLevels['levels']): Observable<ReadonlyMap<number, LevelBenefits>> {
    return forkJoin(levels.map(({ levelId }) => this.loyalty.getLevelBenefitsPerLevel(levelId))).pipe(
      defaultIfEmpty([]),
      map((all) => new Map(all.map((benefits) => [benefits.levelId, benefits]))),
    );
  }

  private readSelected(): Observable<SelectedChoiceBenefitInfo[] | null> {
    return combineLatest([this.loyaltyStore.selectBenefits$, this.loyaltyStore.benefitsPerLevel$]).pipe(
      take(1),
      switchMap(([{ choiceBenefits }, offers]) =>
        this.readGuestBenefits(choiceBenefits).pipe(map((all) => all.map((each) => selectedBenefitInfo(each, choiceBenefits, offers)))),
      ),
      catchError((error: unknown) => this.report(error)),
    );
  }

  private readGuestBenefits(choices: readonly ChoiceBenefit[]): Observable<GuestBenefitResponse[]> {
    const ids = choices.filter(isConfirmed).map(({ guestBenefitIds }) => guestBenefitIds![0]!);
    return forkJoin(ids.map((id) => this.benefits.getGuestBenefit(id))).pipe(defaultIfEmpty([]));
  }

  private confirm(pick: ChoiceBenefit): Observable<Outcome> {
    return this.benefits.confirmBenefitSelection(pick.selectedUuid!, pick.id).pipe(
      throwIfEmpty(),
      map(() => ({ pick })),
      catchError((error: unknown) => of({ pick, error })),
    );
  }

  /** Loads the member's current choices and removes the picks that are decided. Returns why the others, if any, have failed. */
  private settle(outcomes: readonly Outcome[]): Observable<unknown> {
    return this.loyalty.getSelectBenefits().pipe(
      switchMap((benefits) => {
        // The choices loaded before the confirmation are out of date, so this clears them. They are loaded again when needed.
        if (!benefits) this.loyaltyStore.selectBenefitsSubject.next(null);
        const choices = benefits?.choiceBenefits ?? [];
        const chosen = choices.filter(
          (choice) => isConfirmed(choice) && outcomes.some(({ pick, error }) => error && pick.id === choice.id),
        );
        return this.readChosenOtherwise(outcomes, chosen).pipe(
          map((otherwise) => {
            const isDecided = ({ pick, error }: Outcome) => !error || chosen.some(({ id }) => id === pick.id);
            const decided = outcomes.filter(isDecided).map(({ pick }) => pick);
            // Keeps any pick that the member has made in the meantime.
            this.picks.update((picks) => new Map([...picks].filter(([, pick]) => !decided.includes(pick))));
            this.loadSelectedChoiceBenefitInfo(true);
            if (otherwise.length) return new ChosenOtherwise(otherwise);
            return outcomes.find((outcome) => !isDecided(outcome))?.error;
          }),
        );
      }),
    );
  }

  /** Of the refused picks whose choices are made, those for which the member has another benefit. The others had only lost their answers. */
  private readChosenOtherwise(outcomes: readonly Outcome[], chosen: readonly ChoiceBenefit[]): Observable<ChoiceBenefit[]> {
    return this.readGuestBenefits(chosen).pipe(
      map((answers) =>
        chosen.flatMap(({ id }, i) => {
          const { pick } = outcomes.find((outcome) => outcome.pick.id === id)!;
          const offer = answers[i]?.guestBenefit?.BenefitUUID;
          return offer && offer !== pick.selectedUuid ? pick : [];
        }),
      ),
      catchError(() => of([])),
    );
  }

  private report(error: unknown): Observable<null> {
    this.errors.processError(error);
    return of(null);
  }
}

/** Requests only data that isn't in the store yet. */
const once = <T>(cell: BehaviorSubject<T | null>, read: Observable<T>): Observable<T> =>
  cell.value ? of(cell.value) : read.pipe(tap((value) => cell.next(value)));
