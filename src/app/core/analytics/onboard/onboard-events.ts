/*
 * Reports a guest's wifi access on board to analytics, without repeating an event whose content is
 * unchanged. A connection is first described as flat parameters, empty ones are dropped, and the
 * rest is compared with what session storage holds for the same event name. Trip data from the
 * booking takes precedence over the aircraft's for the stations. Entitlements that follow from an
 * access state are collected in the service, so the outcome depends on earlier calls.
 */
import { inject, Injectable } from '@angular/core';
import { GoogleAnalyticsService } from '../../../platform/analytics/google-analytics-service';
import { readSession, writeSession } from '../../../platform/storage/session-storage';
import type { Booking, Journey } from '../../model/booking/booking';
import { FeeCode } from '../../model/booking/fee-codes';
import { MessagingAccessState, WifiAccessState } from '../../model/wifi-access-state';
import { StoreService } from '../../state/store-service';
import { getStationsByStationCodes } from '../../stations/station-helper';
import { isSame } from '../ecommerce/is-same';
import { analyticsTime } from '../ecommerce/journey-parameters';
import { getLatestFeeAmount } from '../ecommerce/latest-fee';
import { getPaxCounts } from '../ecommerce/shared-parameters';

/** A guest's access to wifi on board, with the flight and the trip. */
export interface WifiConnection {
  /**
   * Also the key in session storage, so each event name is compared with its own predecessor.
   */
  event: 'wifi_check' | 'wifi_ad_portal';
  accessState: WifiAccessState;
  messagingAccess: MessagingAccessState;
  isAuthenticated: boolean;
  isCardholder: boolean;
  /** The aircraft's own data, with ICAO codes for the stations. */
  flightInfo?: { origin?: string; destination?: string; flightNumber?: string; flightDuration?: number; timeToGo?: number } | null;
  bookingInfo?: { booking?: Booking | null; journey?: Journey | null; legKey?: string | null; bundledWifi?: boolean } | null;
}

/**
 * Access states that explain by themselves why a guest gets access. The others add nothing to the
 * entitlements.
 */
const entitlements: Partial<Record<WifiAccessState, string>> = {
  [WifiAccessState.CHARTER_ACCESS]: 'charter',
  [WifiAccessState.EMPLOYEE_ACCESS]: 'employee',
  [WifiAccessState.EMPLOYEE_PASSENGER]: 'employee_passenger',
  [WifiAccessState.WAIVE_WIFI_FEE]: 'waived_fee',
  [WifiAccessState.SSR_COMMITTED_BALDUE]: 'balance_due',
};

/**
 * False and 0 are not empty, so `logged_in: false` and a remaining time of 0 are still sent.
 */
const isEmpty = (value: unknown) => value === '' || value === null || value === undefined;

/** Leaves out what changes every minute, so that it doesn't cause a new event. */
const withoutProgress = ({ time_remaining, flight_duration, ...rest }: Record<string, unknown>) => rest;

/** Reports who gets internet access on board, and why. */
@Injectable({ providedIn: 'root' })
export class OnboardEvents {
  private readonly analytics = inject(GoogleAnalyticsService);
  private readonly store = inject(StoreService);
  /** Once seen, an entitlement stays in all later events. */
  private readonly accessStateEntitlements = new Set<string>();

  /** Sends an event only if it differs from the last one with that name. */
  sendWifiConnectionEvent(connection: WifiConnection) {
    const all = Object.entries(this.describe(connection));
    const parameters = Object.fromEntries(all.filter(([, value]) => !isEmpty(value)));
    const last = readSession<Record<string, unknown>>(connection.event);
    // Returning before the write keeps the stored record equal to the last event sent. With 60
    // minutes stored, checks at 59 and 58 are both compared with that record and both skipped.
    if (last && isSame(withoutProgress(last), withoutProgress(parameters))) return;
    writeSession(connection.event, parameters);
    this.analytics.pushTag({ event: connection.event, ...parameters });
  }

  private describe(connection: WifiConnection) {
    const { accessState, messagingAccess, isAuthenticated, flightInfo, bookingInfo } = connection;
    const { booking, journey, legKey } = bookingInfo ?? {};
    // The segment that contains the current leg. It supplies the destination, which on a journey
    // with a layover can differ from the journey's own.
    const segment = journey?.segments.find(({ legs }) => legs.some((leg) => leg.legKey === legKey));
    const isOutbound = booking?.journeys[0]?.journeyKey === journey?.journeyKey;
    // The enum lookups send the names of the states, not their values. Fields that come out null
    // or undefined, such as those of an absent booking, are removed by the caller.
    return {
      wifi_access: WifiAccessState[accessState],
      messaging_access: MessagingAccessState[messagingAccess],
      logged_in: isAuthenticated,
      entitlement_cases: this.getEntitlementCases(connection),
      origin: journey?.designator.origin ?? this.stationOf(flightInfo?.origin),
      destination: segment?.designator.destination ?? this.stationOf(flightInfo?.destination),
      departure_date: analyticsTime(journey?.designator.departure),
      arrival_date: analyticsTime(journey?.designator.arrival),
      flight_number: flightInfo?.flightNumber,
      flight_duration: flightInfo?.flightDuration,
      time_remaining: flightInfo?.timeToGo,
      ...(booking && getPaxCounts(booking)),
      record_locator: booking?.recordLocator,
      flight_direction: booking && (isOutbound ? 'outbound' : 'inbound'),
      tavro_through: (segment?.legs.length ?? 0) > 1 ? 1 : null,
    };
  }

  /**
   * Lists the reasons for the access, those from access states first and in the order in which
   * they were first seen. Calling it changes the collected set: an employee state followed by a
   * charter state with a card gives "employee, charter, cardholder".
   */
  private getEntitlementCases({ accessState, isCardholder, bookingInfo }: WifiConnection) {
    const ofState = entitlements[accessState];
    if (ofState) this.accessStateEntitlements.add(ofState);
    const { booking, journey, bundledWifi } = bookingInfo ?? {};
    const cases = [bundledWifi && 'bundled', isCardholder && 'cardholder'].filter((each) => !!each);
    const guest = booking?.passengers[0]?.value.passengerKey;
    // Looks only at the first guest and the journey's first segment. An amount of 0 doesn't count
    // as bought.
    const isBought =
      guest && journey && getLatestFeeAmount(booking.passengers, journey.segments[0]?.flightReference, guest, FeeCode.Wifi) > 0;
    // A bundle or a card takes precedence over a purchase, but entitlements from access states
    // don't prevent it from being listed.
    if (!cases.length && isBought) cases.push('purchased');
    return [...this.accessStateEntitlements, ...cases].join(', ');
  }

  private stationOf(icaoCode = '') {
    const stations = this.store.snapshot().primaryResources?.allStations.values;
    // Falls back to the ICAO code itself, so that an unknown station is still reported.
    return getStationsByStationCodes(stations, [icaoCode])[0]?.stationCode ?? icaoCode;
  }
}
