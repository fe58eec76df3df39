import { computed, inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, EMPTY, firstValueFrom, map, of, retry, startWith, switchMap, tap } from 'rxjs';
import { requestOf } from '../../core/booking/booking-data-service';
import { BookingVisits } from '../../core/booking/booking-visits';
import { MyTripsApiService } from '../../core/booking/my-trips-api-service';
import type { Booking } from '../../core/model/booking/booking';
import { StoreService } from '../../core/state/store-service';
import { ErrorService } from '../../platform/errors/error-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { CheckInService } from '../flow/check-in-service';
import { MSG_UNABLE_TO_CHECKIN } from '../flow/unable-to-check-in';
import { InternationalHubService } from '../travel-info/international-hub-service';
import type { HubQueryParams } from '../travel-info/travel-info';
import type { RequirementCard } from './requirement-cards';
import { buildRequirementCards, isAcknowledgedByAll } from './requirement-cards';

interface JourneyCards {
  recordLocator: string;
  journeyKey: string;
  destinationCountry: string;
  cards: readonly RequirementCard[];
}

const RULES_UNREAD = "We couldn't load your destination's entry requirements. Please look them up before you travel.";

const answerKey = ({ recordLocator }: Booking, { journeyKey }: HubQueryParams) => `${recordLocator} ${journeyKey}`;

/** Keeps the requirements of one journey's destination, and which of them the traveller has acknowledged so far. */
@Injectable({ providedIn: 'root' })
export class AdditionalDocumentsService {
  private readonly api = inject(MyTripsApiService);
  private readonly hub = inject(InternationalHubService);
  private readonly checkIn = inject(CheckInService);
  private readonly refusal = failureMessage();
  private readonly unread = failureMessage();
  private readonly errors = inject(ErrorService);
  private readonly visits = inject(BookingVisits);
  private readonly store = inject(StoreService);
  private readonly router = inject(Router);
  private readonly kept = signal<JourneyCards | null>(null);
  /** The last answers of `hasOpenRequirements`. */
  private readonly lastAnswers = new Map<string, boolean>();

  readonly cards = computed(() => this.kept()?.cards ?? []);
  readonly destinationCountry = computed(() => this.kept()?.destinationCountry ?? '');

  constructor() {
    this.store.onLogOut$.subscribe(() => {
      this.clear();
      this.lastAnswers.clear();
    });
  }

  /** Whether the cards belong to this journey, so that nobody acknowledges another country's rules. */
  hasCardsFor({ recordLocator }: Booking, { journeyKey }: HubQueryParams) {
    const kept = this.kept();
    return !!kept && kept.recordLocator === recordLocator && kept.journeyKey === journeyKey;
  }

  /** Loads the cards of a journey. Emits false when there is nothing to show; call `skipToNextStep` then. */
  populateCards(booking: Booking, query: HubQueryParams): Observable<boolean> {
    return this.readCards(booking, query).pipe(
      map((cards) => {
        if (cards.length) this.keep(booking, query, cards);
        return cards.length > 0;
      }),
    );
  }

  /**
   * Whether the destination has requirements that not everybody has acknowledged, for a trip that the traveller only looks at. Finding out
   * takes the trip into the session, unless a flow has another one there by then. Emits the last answer first, which also stands if there
   * is no new one.
   */
  hasOpenRequirements(booking: Booking, query: HubQueryParams): Observable<boolean> {
    const journey = answerKey(booking, query);
    const ask = (held: Booking) => this.hub.loadAdditionalDocumentsStatus(held);
    return defer(() =>
      this.askForCards(booking, query).pipe(
        switchMap(({ length }) =>
          length
            ? this.visits.during(requestOf(booking), ask, { givesWay: true }).pipe(map((status) => !isAcknowledgedByAll(status)))
            : of(false),
        ),
        catchError(() => EMPTY),
        tap((isOpen) => this.lastAnswers.set(journey, isOpen)),
        startWith(this.lastAnswers.get(journey) ?? false),
      ),
    );
  }

  /** Records that everybody has acknowledged the journey's requirements. */
  acknowledgeForAll(booking: Booking, query: HubQueryParams): Observable<unknown> {
    return this.hub
      .setAllPassengersAdditionalDocumentsChecked(booking, query)
      .pipe(tap(() => this.lastAnswers.delete(answerKey(booking, query))));
  }

  acknowledgeCard(itemKey: string) {
    this.kept.update(
      (kept) => kept && { ...kept, cards: kept.cards.map((card) => (card.itemKey === itemKey ? { ...card, isAcknowledged: true } : card)) },
    );
  }

  clear() {
    this.kept.set(null);
  }

  /** If the rules can't be read, the traveller hears of it and continues. The failure has already been reported. */
  private readCards(booking: Booking, query: HubQueryParams): Observable<RequirementCard[]> {
    this.unread.close();
    return this.askForCards(booking, query).pipe(
      retry(1),
      catchError(() => {
        this.unread.tell(RULES_UNREAD, { outlivesPage: true });
        return of([]);
      }),
      defaultIfEmpty([]),
    );
  }

  private askForCards({ recordLocator, journeys }: Booking, { journeyKey }: HubQueryParams): Observable<RequirementCard[]> {
    if (!recordLocator || !journeyKey || !journeys.some((journey) => journey.journeyKey === journeyKey)) return of([]);
    return this.api.getTimaticBookingRequirements(recordLocator, journeyKey).pipe(
      map(({ data }) => data?.timaticBookingRequirements),
      map((result) => (result && !result.errorCode ? buildRequirementCards(result) : [])),
    );
  }

  private keep(booking: Booking, query: HubQueryParams, cards: readonly RequirementCard[]) {
    const acknowledged = this.hasCardsFor(booking, query) ? this.cards().filter(({ isAcknowledged }) => isAcknowledged) : [];
    const lastSegment = booking.journeys.find(({ journeyKey }) => journeyKey === query.journeyKey)?.segments.at(-1);
    this.kept.set({
      recordLocator: booking.recordLocator!,
      journeyKey: query.journeyKey!,
      destinationCountry: this.hub.getCountryNameForStation(lastSegment?.legs.at(-1)?.designator.destination),
      cards: cards.map((card) => ({ ...card, isAcknowledged: acknowledged.some(({ itemKey }) => itemKey === card.itemKey) })),
    });
  }

  /** Continues the check-in, or goes back to the trip. Resolves with false when the page stays open, after telling the traveller why. */
  async skipToNextStep(booking: Booking): Promise<boolean> {
    this.refusal.close();
    if (!this.router.url.split(/[?#]/)[0]!.includes('check-in')) return firstValueFrom(this.hub.backToManageTrip(booking));
    try {
      return await this.checkIn.determineNextPageAndNavigate();
    } catch (failure) {
      this.errors.processError(failure);
      this.refusal.tell(MSG_UNABLE_TO_CHECKIN, { failure });
      return false;
    }
  }
}
