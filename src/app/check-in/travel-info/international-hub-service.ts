import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NavigationCancel, NavigationEnd, NavigationError, Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import type { Observable } from 'rxjs';
import { catchError, defaultIfEmpty, defer, first, firstValueFrom, forkJoin, map, of, switchMap, throwError } from 'rxjs';
import { isOutcomeUnknown } from '../../core/api/failure';
import { requestOf } from '../../core/booking/booking-data-service';
import { BookingResetService } from '../../core/booking/booking-reset-service';
import { ROUTE_PREFIX } from '../../core/config/config-tokens';
import { TravelDocumentType } from '../../core/model/account';
import type { Booking, PassengerAddress } from '../../core/model/booking/booking';
import { ADDRESS_FIELD_RULES } from '../../core/model/forms/address-fields';
import type { Maybe } from '../../core/model/maybe';
import { OPEN_TRIP } from '../../core/navigation/open-trip';
import { CheckInPaths, InternationalHubPaths } from '../../core/navigation/paths';
import { MobileMyTripsRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { PageHistory } from '../../ui/header/page-history';
import { CheckInDataAccessService } from '../flow/check-in-data-access-service';
import { nextTravelStep } from './next-travel-step';
import type { DestinationInfo, HubQueryParams, PaxName, TravelGuest, TravelStep } from './travel-info';
import {
  findEmergencyAddress,
  findGuest,
  findInCountryAddress,
  findPassport,
  hasAddedSome,
  identifierOf,
  internationalInfoOf,
  isComplete,
  nationalityOf,
  passengerInfoOf,
  paxNameOf,
} from './travel-info';

export type HubOrigin = 'my-trips' | 'check-in';

/** The data that the passport page starts with. */
export interface PassportInfo {
  passport: ReturnType<typeof findPassport>;
  paxName: PaxName;
  dateOfBirth?: string | null;
  /** The airline has verified this passport. */
  verified: boolean;
  /** When the flight departs, in the station's local time. */
  departure?: string;
}

export interface StepCompletion {
  key: 'nationality' | 'passport' | 'emergency-contact' | 'destination-address';
  complete: boolean;
}

/** The type of the document that records that a guest has read the destination's requirements. */
const ADDITIONAL_DOCS_TYPE_CODE = 'AD';

const PATHS = {
  'my-trips': {
    hub: InternationalHubPaths.Base,
    NR: InternationalHubPaths.NationalityResidence,
    P: InternationalHubPaths.Passport,
    EC: InternationalHubPaths.EmergencyContact,
    DA: InternationalHubPaths.DestinationAddress,
    documents: InternationalHubPaths.AdditionalDocuments,
  },
  'check-in': {
    hub: CheckInPaths.InternationalHub,
    NR: CheckInPaths.InternationalHubNationalityResidence,
    P: CheckInPaths.InternationalHubPassport,
    EC: CheckInPaths.InternationalHubEmergencyContact,
    DA: CheckInPaths.InternationalHubDestinationAddress,
    documents: CheckInPaths.InternationalHubAdditionalDocuments,
  },
};

/**
 * Knows which details each guest of an international journey has entered and which are missing, and navigates between the pages that ask
 * for them. Those pages exist twice: in a check-in and on a trip.
 */
@Injectable({ providedIn: 'root' })
export class InternationalHubService {
  private readonly store = inject(StoreService);
  private readonly checkIn = inject(CheckInDataAccessService);
  private readonly resets = inject(BookingResetService);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly router = inject(Router);
  private readonly navigation = inject(NavController);
  private readonly history = inject(PageHistory);
  private readonly prefix = inject(ROUTE_PREFIX);
  /** True from releasing the booking until its trip is shown. */
  private isOpeningTrip = false;
  /** A signal, so that derived values update when the stations arrive late. */
  private readonly resources = toSignal(this.store.primaryResourcesNullable$, { requireSync: true });

  getInternationalInfo(booking: Booking, query: HubQueryParams) {
    return internationalInfoOf(booking, this.destinationInfo(booking, query));
  }

  getPassengerInfo(booking: Maybe<Booking>, query: HubQueryParams) {
    return passengerInfoOf(booking, query, this.destinationInfo(booking, query));
  }

  getStepCompletions(booking: Maybe<Booking>, query: HubQueryParams): StepCompletion[] {
    const info = this.getPassengerInfo(booking, query);
    return [
      { key: 'nationality', complete: info.hasNationalityResidence },
      { key: 'passport', complete: info.hasPassport },
      { key: 'emergency-contact', complete: info.hasEmergencyAddress },
      { key: 'destination-address', complete: info.hasInCountryAddress },
    ];
  }

  /** Whether any guest's details are incomplete. */
  missingInternationalInfo(booking: Booking, query: HubQueryParams) {
    return !this.getInternationalInfo(booking, query).every(isComplete);
  }

  /** Whether any guest has entered anything. */
  hasAddedSomeInternationalInfo(booking: Booking, query: HubQueryParams) {
    return hasAddedSome(booking, this.destinationInfo(booking, query));
  }

  destinationInfo(booking: Maybe<Booking>, { journeyKey }: HubQueryParams): DestinationInfo {
    const journey = booking?.journeys.find((each) => each.journeyKey === journeyKey);
    const { destination, departure } = journey?.segments.find(({ international }) => international)?.designator ?? {};
    const destinationCountryCode = this.countryCodeOf(destination);
    const rules = destinationCountryCode ? ADDRESS_FIELD_RULES[destinationCountryCode] : ADDRESS_FIELD_RULES.default;
    return { departure, destination, destinationCountryCode, postalCodeRequired: rules?.postalCodeRequired ?? true };
  }

  getNationalityResidenceInfo(booking: Maybe<Booking>, query: HubQueryParams) {
    const { person } = findGuest(booking, query);
    return { ...nationalityOf(person), paxName: paxNameOf(person) };
  }

  getEmergencyContactInfo(booking: Maybe<Booking>, query: HubQueryParams) {
    const { passenger, person } = findGuest(booking, query);
    return { emergencyAddress: findEmergencyAddress(passenger?.addresses), paxName: paxNameOf(person) };
  }

  getDestinationAddressInfo(booking: Maybe<Booking>, query: HubQueryParams) {
    const { passenger, person } = findGuest(booking, query);
    const destination = this.destinationInfo(booking, query);
    const destinationAddress: PassengerAddress = findInCountryAddress(passenger?.addresses, destination) ?? {
      countryCode: destination.destinationCountryCode,
    };
    return { destinationAddress, paxName: paxNameOf(person) };
  }

  /** Fails only when it is unknown whether the passport was verified. */
  getPassportInfo(booking: Maybe<Booking>, query: HubQueryParams): Observable<PassportInfo> {
    const { person, isInfant } = findGuest(booking, query);
    const dateOfBirth = person && 'passengerKey' in person ? person.info?.dateOfBirth : person?.dateOfBirth;
    const { departure } = this.destinationInfo(booking, query);
    const info = { passport: findPassport(person?.travelDocuments), paxName: paxNameOf(person), dateOfBirth, departure };
    return this.isKnownAsVerified({ paxKey: query.paxKey ?? '', infant: isInfant }, TravelDocumentType.P).pipe(
      map((verified) => ({ ...info, verified })),
    );
  }

  getCountryNameForStation(stationCode: Maybe<string>): string {
    const code = this.countryCodeOf(stationCode);
    return (code && this.resources()?.countries.values.find(({ countryCode }) => countryCode === code)?.name) || '';
  }

  /** Returns who has acknowledged the destination's requirements, by guest identifier. A failed request counts as not acknowledged. */
  loadAdditionalDocumentsStatus(booking: Booking): Observable<Record<string, boolean>> {
    const questions = travelersOf(booking).map(
      (guest) =>
        [
          identifierOf(guest),
          this.isVerified(guest, ADDITIONAL_DOCS_TYPE_CODE).pipe(
            catchError(() => of(false)),
            defaultIfEmpty(false),
          ),
        ] as const,
    );
    return questions.length ? forkJoin(Object.fromEntries(questions)) : of({});
  }

  /** Records the acknowledgement for everybody. A guest for whom that fails is asked again another time. */
  setAllPassengersAdditionalDocumentsChecked(booking: Booking, { journeyKey = '' }: HubQueryParams): Observable<unknown> {
    const records = travelersOf(booking).map(({ paxKey, infant }) =>
      this.checkIn.verifyDocument(journeyKey, paxKey, infant, ADDITIONAL_DOCS_TYPE_CODE).pipe(
        catchError(() => of(null)),
        defaultIfEmpty(null),
      ),
    );
    return records.length ? forkJoin(records) : of(null);
  }

  /** Withdraws a guest's acknowledgement, if there is one. Everybody is then asked again. Fails if it is unknown whether there is one. */
  withdrawAdditionalDocumentsChecked(guest: TravelGuest): Observable<unknown> {
    return this.isKnownAsVerified(guest, ADDITIONAL_DOCS_TYPE_CODE).pipe(
      switchMap((isAcknowledged) =>
        isAcknowledged ? this.checkIn.invalidateDocument(guest.paxKey, guest.infant, ADDITIONAL_DOCS_TYPE_CODE) : of(null),
      ),
    );
  }

  /** Opens the next missing step, based on the booking after a save. */
  goToNextStep(saved: TravelStep, booking: Booking, query: HubQueryParams): Promise<boolean> {
    const guest = { paxKey: query.paxKey ?? '', infant: query.infant === 'true' };
    const next = nextTravelStep(saved, guest, this.getInternationalInfo(booking, query));
    return next ? this.goToAddTravelInfo(next.step, next) : this.goToHub(query);
  }

  goToAddTravelInfo(step: TravelStep, { paxKey, infant }: TravelGuest): Promise<boolean> {
    const paths = PATHS[this.origin()];
    // Each step replaces the last one in the history, so that Back leads to the hub and not through completed steps.
    return this.navigation.navigateForward([this.prefix + paths[step]], {
      queryParams: { paxKey, infant: String(infant) },
      queryParamsHandling: 'merge',
      replaceUrl: this.isBelow(paths.hub),
    });
  }

  goToHub({ journeyKey, segmentKey }: HubQueryParams, origin?: HubOrigin): Promise<boolean> {
    const { hub } = PATHS[this.origin(origin)];
    const queryParams = { ...(journeyKey && { journeyKey }), ...(segmentKey && { segmentKey }) };
    if (this.isBelow(hub)) return this.goBackTo(hub, { queryParams });
    return this.navigation.navigateForward([this.prefix + hub], { queryParams });
  }

  goToAdditionalDocuments(queryParams: HubQueryParams = {}, origin?: HubOrigin): Promise<boolean> {
    const { documents } = PATHS[this.origin(origin)];
    return this.navigation.navigateForward([this.prefix + documents], { queryParams, queryParamsHandling: 'merge' });
  }

  /** Goes back to where the traveller opened the hub. */
  backFromHub(): void {
    const { booking } = this.store.snapshot();
    if (this.origin() === 'check-in') void this.backToAcknowledge();
    else if (booking) this.backToManageTrip(booking).subscribe();
    else if (!this.isOpeningTrip) void this.navigation.navigateBack(MobileMyTripsRoutes.Base);
  }

  /**
   * Releases the booking and opens its trip, unless the traveller has moved on in the meantime. Works offline too, or the traveller would be
   * stuck in the hub.
   */
  backToManageTrip(booking: Booking): Observable<boolean> {
    return defer(async () => {
      const { url } = this.router;
      this.isOpeningTrip = true;
      await this.resets.letGo();
      const opened = this.router.url === url ? this.openTrip(requestOf(booking)) : Promise.resolve(false);
      return opened.finally(() => (this.isOpeningTrip = false));
    });
  }

  backToAcknowledge(): Promise<boolean> {
    return this.goBackTo(CheckInPaths.Acknowledge, { queryParamsHandling: 'preserve' });
  }

  /** A refused request means that the document isn't verified. Any other failure says nothing about it. */
  private isKnownAsVerified(guest: TravelGuest, documentTypeCode: string) {
    return this.isVerified(guest, documentTypeCode).pipe(
      catchError((failure: unknown) => (isOutcomeUnknown(failure) ? throwError(() => failure) : of(false))),
    );
  }

  private isVerified({ paxKey, infant }: TravelGuest, documentTypeCode: string) {
    return this.checkIn
      .verifiedDocument(paxKey, infant, documentTypeCode)
      .pipe(map(({ data }) => data?.verifiedDocument?.verified === true));
  }

  private countryCodeOf(stationCode: Maybe<string>) {
    const station = this.resources()?.stations.values.find((each) => each.stationCode === stationCode);
    return station?.locationDetails.countryCode ?? undefined;
  }

  private get path() {
    return this.router.url.split(/[?#]/)[0]!;
  }

  private origin(given?: HubOrigin): HubOrigin {
    return given ?? (this.path.includes('my-trips') ? 'my-trips' : 'check-in');
  }

  private isBelow(hub: string) {
    return this.path.startsWith(`${this.prefix}${hub}/`);
  }

  /** Goes back in the history if the page is right behind this one, because opening it again would add it twice. */
  private goBackTo(path: string, options: Parameters<NavController['navigateBack']>[1]): Promise<boolean> {
    if (!this.history.isBehind(this.prefix + path))
      return this.navigation.navigateBack([this.prefix + path], { ...options, replaceUrl: true });
    const isThere = firstValueFrom(
      this.router.events.pipe(
        map((event) =>
          event instanceof NavigationEnd ? true : event instanceof NavigationCancel || event instanceof NavigationError ? false : null,
        ),
        first((outcome) => outcome !== null),
      ),
    );
    this.navigation.back();
    return isThere;
  }
}

/** Everybody who has a key, each infant after the guest who carries it. */
const travelersOf = (booking: Booking): TravelGuest[] =>
  booking.passengers.flatMap(({ value: { passengerKey: paxKey, infant } }) =>
    paxKey ? [{ paxKey, infant: false }, ...(infant ? [{ paxKey, infant: true }] : [])] : [],
  );
