import { Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { BehaviorSubject, combineLatest, distinctUntilChanged, filter, map, ReplaySubject, shareReplay, Subject } from 'rxjs';
import type { Environment } from '../config/environment';
import type {
  AccountKnowledge,
  IdentityProfile,
  LoyaltyEarn,
  LoyaltyTierRecord,
  Person,
  StoredPayment,
  TokenRecord,
  User,
} from '../model/account';
import type { Booking, Entry, Passenger } from '../model/booking/booking';
import { isBookingInternational } from '../model/booking/booking-predicates';
import type { BillingAddress, CardOffering, CommitStatus, RewardMultiplier, TravelCommerceOrder } from '../model/booking/purchase';
import type { Availability, BundleData } from '../model/flights/availability';
import type { Country, PrimaryResources, StationInformationMap } from '../model/resources';
import type { ChoiceBenefitsResponse } from '../model/select-benefits';
import { ResponsiveStep } from './responsive-step';

const cell = <T>(initial: T | null = null) => new BehaviorSubject<T | null>(initial);

const NO_ADDRESS: BillingAddress = { countryCode: null, line1: null, line2: null, city: null, state: null, zip: null };

const NOTHING_ASKED: AccountKnowledge = {
  person: 'unasked',
  cardMembership: 'unasked',
  points: 'unasked',
  credits: 'unasked',
  level: 'unasked',
};

/** The countries that the airline flies to, and Canada. */
const OFFERED_COUNTRIES = ['US', 'CA', 'MX', 'JM', 'DO', 'BS', 'CR'];

const byNameWithUnitedStatesFirst = (a: Country, b: Country) =>
  Number(b.countryCode === 'US') - Number(a.countryCode === 'US') || a.name.localeCompare(b.name);

/**
 * All state that the features share. It contains no logic: other services write its cells (`xSubject`) and subscribe to their streams.
 * Where there is an `xNullable$` too, `x$` waits for a value and never emits a cleared one. Write the cells first, and fire an event last.
 */
@Injectable({ providedIn: 'root' })
export class StoreService {
  /** For other services' streams that wait for a value. */
  static nullUndefinedFilter<T>(this: void, value: T | null | undefined): value is T {
    return value !== null && value !== undefined;
  }

  // The current booking, and everything that belongs to it
  readonly availabilitySubject = cell<Availability>();
  readonly availability$ = present(this.availabilitySubject);
  readonly bookingSubject = cell<Booking>();
  readonly bookingNullable$ = this.bookingSubject.asObservable();
  readonly booking$ = present(this.bookingSubject);
  readonly stationInformationSubject = cell<StationInformationMap>();
  readonly stationInformationNullable$ = this.stationInformationSubject.asObservable();
  readonly stationInformation$ = present(this.stationInformationSubject);
  readonly bundleDataSubject = cell<BundleData[]>();
  readonly bundleData$ = present(this.bundleDataSubject);
  readonly bookingStatusSubject = cell<CommitStatus>();
  readonly bookingStatus$ = present(this.bookingStatusSubject);
  readonly bookingCommittedSubject = new BehaviorSubject(false);
  readonly bookingCommitted$ = this.bookingCommittedSubject.asObservable();
  /** True from the press of Pay until the outcome is known. Until then, nothing may reset the booking or leave the page. */
  readonly commitUnderWay = new BehaviorSubject(false);
  /** True while a payment page is paying. It shows the outcome once, instead of a message for each failed request. */
  readonly tellsPaymentItself = new BehaviorSubject(false);
  readonly passengersSubject = cell<Entry<Passenger>[]>();
  readonly passengers$ = present(this.passengersSubject);
  readonly selectedCompanionsSubject = cell<unknown[]>();
  readonly selectedCompanions$ = present(this.selectedCompanionsSubject);
  readonly travelCommerceOrderSubject = cell<TravelCommerceOrder>();
  readonly travelCommerceOrderNullable$ = this.travelCommerceOrderSubject.asObservable();
  readonly travelCommerceOrder$ = present(this.travelCommerceOrderSubject);
  readonly noFlexUpgradePriceSubject = cell<number>();
  readonly noFlexUpgradePrice$ = this.noFlexUpgradePriceSubject.asObservable();
  readonly currentResponsiveStepSubject = new BehaviorSubject(ResponsiveStep.SelectOutbound);
  readonly currentResponsiveStep$ = this.currentResponsiveStepSubject.asObservable();

  // Balances and the payment; -1 is a balance that hasn't been loaded
  readonly loyaltyPointsSubject = new BehaviorSubject(-1);
  readonly loyaltyPoints$ = present(this.loyaltyPointsSubject);
  readonly redeemablePointsSubject = new BehaviorSubject(-1);
  readonly redeemablePoints$ = present(this.redeemablePointsSubject);
  readonly creditShellSubject = new BehaviorSubject(-1);
  readonly creditShell$ = present(this.creditShellSubject);
  readonly loyaltyEarnSubject = cell<LoyaltyEarn>();
  readonly loyaltyEarn$ = present(this.loyaltyEarnSubject);
  readonly loyaltyTierSubject = cell<LoyaltyTierRecord>();
  readonly loyaltyTier$ = present(this.loyaltyTierSubject);
  readonly selectBenefitsSubject = cell<ChoiceBenefitsResponse>();
  readonly selectBenefits$ = present(this.selectBenefitsSubject);
  readonly appliedLoyaltyPointsSubject = new BehaviorSubject(0);
  readonly appliedLoyaltyPoints$ = present(this.appliedLoyaltyPointsSubject);
  readonly appliedTavroPointsSubject = new BehaviorSubject(0);
  readonly appliedTavroPoints$ = present(this.appliedTavroPointsSubject);
  readonly appliedFlightCreditsSubject = new BehaviorSubject(0);
  readonly appliedFlightCredits$ = present(this.appliedFlightCreditsSubject);
  readonly loyaltyPointsRewardMultiplierSubject = new BehaviorSubject<RewardMultiplier>({ multiplier: 0.01, rateSource: 'default' });
  readonly loyaltyPointsRewardMultiplier$ = this.loyaltyPointsRewardMultiplierSubject.asObservable();
  readonly billingAddressSubject = new BehaviorSubject(NO_ADDRESS);
  readonly billingAddress$ = present(this.billingAddressSubject);
  readonly selectedStoredPayment = cell<StoredPayment>();
  readonly selectedStoredPayment$ = this.selectedStoredPayment.asObservable();
  readonly selectedPaymentMethod = cell<string>();
  readonly selectedPaymentMethod$ = this.selectedPaymentMethod.asObservable();

  // The traveller: identity, account and session
  /** Which cells of the account hold what the airline last said. Written with `noteRead`. */
  readonly accountKnowledgeSubject = new BehaviorSubject(NOTHING_ASKED);
  readonly personSubject = cell<Person>();
  readonly person$ = present(this.personSubject);
  readonly customerNumberSubject = cell<string>();
  readonly customerNumberNullable$ = this.customerNumberSubject.asObservable();
  readonly customerNumber$ = present(this.customerNumberSubject);
  readonly tokenSubject = cell<TokenRecord>();
  readonly tokenNullable$ = this.tokenSubject.asObservable();
  readonly token$ = present(this.tokenSubject);
  /** Whether the session belongs to the signed-in traveller and is no longer anonymous. */
  readonly tokenUpgradedSubject = new BehaviorSubject(false);
  readonly tokenUpgraded$ = this.tokenUpgradedSubject.asObservable();
  readonly userSubject = cell<User>();
  readonly userNullable$ = this.userSubject.asObservable();
  readonly user$ = present(this.userSubject);
  readonly userProfileSubject = cell<IdentityProfile>();
  readonly userProfile$ = this.userProfileSubject.asObservable();
  /** Whether the rewards programme knows that the member holds the airline's credit card. */
  readonly isCardHolderSubject = new BehaviorSubject(false);
  readonly isCardHolder$ = this.isCardHolderSubject.asObservable();
  /** Whether the bank has just granted the member the card. The rewards programme may learn about it later. */
  readonly isCardGrantedSubject = new BehaviorSubject(false);
  readonly hasGottenCardholderDataSubject = new BehaviorSubject(false);
  readonly hasGottenCardholderData$ = this.hasGottenCardholderDataSubject.asObservable();
  /** Null until it is known whether somebody is signed in. */
  readonly authenticatedSubject = cell<boolean>();
  readonly authenticated$ = this.authenticatedSubject.asObservable();
  readonly auth0TokenSubject = cell<string>();
  readonly auth0Token$ = this.auth0TokenSubject.asObservable();

  // The app and its reference data
  readonly primaryResourcesSubject = cell<PrimaryResources>();
  readonly primaryResourcesNullable$ = this.primaryResourcesSubject.asObservable();
  readonly primaryResources$ = present(this.primaryResourcesSubject);
  readonly environmentConfigSubject = cell<Environment>();
  readonly environmentConfig$ = present(this.environmentConfigSubject);
  readonly accessPolicyUpgradedSubject = cell<boolean>();
  readonly accessPolicyUpgraded$ = present(this.accessPolicyUpgradedSubject);
  readonly notificationEnableSubject = cell<boolean>();
  readonly notificationEnable$ = present(this.notificationEnableSubject);
  readonly pushNotificationTokenSubject = cell<string>();
  readonly pushNotificationToken$ = present(this.pushNotificationTokenSubject);
  readonly barclaysOfferingSubject = cell<CardOffering>();
  readonly barclaysOffering$ = this.barclaysOfferingSubject.asObservable();
  /** Whether the home page shows a current trip that is saved on the device. */
  readonly homeWorksOffline = new BehaviorSubject(false);

  // Events
  /** The traveller goes on without knowing how their commit went. */
  readonly commitLeftOpenSubject = new Subject<void>();
  readonly commitLeftOpen$ = this.commitLeftOpenSubject.asObservable();
  /** Carries the booking that was in hand, if there was one. What the traveller has entered for a new trip outlasts it (`NewTrip`). */
  readonly bookingResetSubject = new Subject<Booking | null>();
  readonly bookingReset$ = this.bookingResetSubject.asObservable();
  readonly dotRezInteractionSubject = new Subject<void>();
  readonly dotRezInteraction$ = this.dotRezInteractionSubject.asObservable();
  readonly tokenExpiredSubject = new Subject<void>();
  readonly tokenExpired$ = this.tokenExpiredSubject.asObservable();
  /** Carries the warning time in milliseconds. */
  readonly tokenWillExpireSubject = new Subject<number>();
  readonly tokenWillExpire$ = this.tokenWillExpireSubject.asObservable();
  readonly appIsOpenSubject = new Subject<boolean>();
  readonly appIsOpen$ = this.appIsOpenSubject.asObservable();
  readonly savedContactsUpdatedSubject = new Subject<void>();
  readonly savedContactsUpdated$ = this.savedContactsUpdatedSubject.asObservable();
  /** A new subscriber first receives every past sign-in. */
  readonly onLogInSubject = new ReplaySubject<true>();
  readonly onLogIn$ = this.onLogInSubject.asObservable();
  /** The traveller was signed out: at their own request, unless the login was refused. */
  readonly onLogOutSubject = new Subject<void | 'refused'>();
  readonly onLogOut$ = this.onLogOutSubject.asObservable();
  readonly growthbookUpdatedSubject = new ReplaySubject<void>(1);
  readonly growthbookUpdated$ = this.growthbookUpdatedSubject.asObservable();
  readonly growthbookAuthenticatedAttributesSetSubject = new ReplaySubject<void>(1);
  readonly growthbookAuthenticatedAttributesSet$ = this.growthbookAuthenticatedAttributesSetSubject.asObservable();

  // Derived
  /** Whether the member has the airline's credit card, by the rewards programme's answer or the bank's. That is enough for its perks. */
  readonly hasCard$ = combineLatest([this.isCardHolderSubject, this.isCardGrantedSubject]).pipe(
    map((answers) => answers.some(Boolean)),
    distinctUntilChanged(),
  );
  readonly isBookingInternational$ = this.bookingNullable$.pipe(map(isBookingInternational));
  /** The organisation that sold the booking. */
  readonly bookingSource$ = this.bookingNullable$.pipe(
    map((booking) => booking?.sales?.source?.organizationCode ?? null),
    distinctUntilChanged(),
    shareReplay({ bufferSize: 1, refCount: true }),
  );
  readonly countryList$ = this.primaryResources$.pipe(map((resources) => resources.countries.values));
  readonly countryListFiltered$ = this.countryList$.pipe(
    map((countries) => countries.filter(({ countryCode }) => OFFERED_COUNTRIES.includes(countryCode)).sort(byNameWithUnitedStatesFirst)),
  );

  /** Whether there is an open booking that could be lost. */
  get inProtectedFlow() {
    return !!this.bookingSubject.value;
  }

  /** The current values, as a plain object. */
  snapshot() {
    return {
      auth0Token: this.auth0TokenSubject.value,
      authenticated: this.authenticatedSubject.value ?? false,
      availability: this.availabilitySubject.value,
      booking: this.bookingSubject.value,
      stationInformation: this.stationInformationSubject.value,
      bundleData: this.bundleDataSubject.value,
      redeemablePoints: this.redeemablePointsSubject.value,
      passengers: this.passengersSubject.value,
      person: this.personSubject.value,
      primaryResources: this.primaryResourcesSubject.value,
      selectedCompanions: this.selectedCompanionsSubject.value,
      token: this.tokenSubject.value,
      user: this.userSubject.value,
      userProfile: this.userProfileSubject.value,
    };
  }

  /** Clears the booking. It fires no event; the code that resets the booking at the airline does. */
  clearBookingData() {
    this.availabilitySubject.next(null);
    this.bookingSubject.next(null);
    this.stationInformationSubject.next(null);
    this.bundleDataSubject.next(null);
    this.passengersSubject.next(null);
    this.selectedCompanionsSubject.next(null);
    this.travelCommerceOrderSubject.next(null);
    this.bookingCommittedSubject.next(false);
    this.noFlexUpgradePriceSubject.next(null);
  }

  /** Clears the signed-in traveller, with cards and balances. */
  clearPerson() {
    this.accountKnowledgeSubject.next(NOTHING_ASKED);
    this.isCardHolderSubject.next(false);
    this.isCardGrantedSubject.next(false);
    this.hasGottenCardholderDataSubject.next(false);
    this.userProfileSubject.next(null);
    this.userSubject.next(null);
    this.personSubject.next(null);
    this.selectedStoredPayment.next(null);
    this.billingAddressSubject.next(NO_ADDRESS);
    this.loyaltyPointsSubject.next(-1);
    this.redeemablePointsSubject.next(-1);
    this.creditShellSubject.next(-1);
    this.loyaltyTierSubject.next(null);
    this.loyaltyEarnSubject.next(null);
    this.selectBenefitsSubject.next(null);
  }
}

function present<T>(subject: BehaviorSubject<T | null>): Observable<T>;
function present<T>(subject: BehaviorSubject<T>): Observable<T>;
function present<T>(subject: BehaviorSubject<T | null>): Observable<T> {
  return subject.pipe(filter(StoreService.nullUndefinedFilter));
}
