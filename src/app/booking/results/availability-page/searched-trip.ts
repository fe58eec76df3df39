import { inject, Injectable } from '@angular/core';
import type { Params } from '@angular/router';
import dayjs from 'dayjs';
import type { Observable } from 'rxjs';
import { defer, forkJoin, map } from 'rxjs';
import type { ExternalReferral } from '../../../core/booking/booking-commit-service';
import type { JourneyFareKey } from '../../../core/booking/trip-to-sell';
import { ExternalReferralType } from '../../../core/model/booking/request-codes';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { StationClock } from '../../../core/stations/station-clock';
import { NotificationService, NotificationType } from '../../../platform/notifications/notification-service';
import { AppStorageKey } from '../../../platform/storage/storage-keys';
import { StorageService } from '../../../platform/storage/storage-service';
import { moveSearch } from '../../search/guests/move-search';
import { isSameSearch, refreshStaleSearchDates, withReturnInOrder } from '../../search/past-searches';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { buildWithParams } from '../availability/build-with-params';
import { inCurrencyOf, SearchRecord } from '../availability/search-record';
import type { PreselectedFare } from '../availability/trip-direction';
import type { SelectedFare } from '../fares/selected-fare';

/** Knows which search the results belong to. It comes from the address or, after a login, from the device. */
@Injectable({ providedIn: 'root' })
export class SearchedTrip {
  private readonly search = inject(AvailabilityHelperService);
  private readonly record = inject(SearchRecord);
  private readonly storage = inject(StorageService);
  private readonly notifications = inject(NotificationService);
  private readonly clock = inject(StationClock);
  /** The past day of an old link that the traveller has already heard about. */
  private reportedDay = '';

  read(params: Params): Observable<AvailabilityRequest> {
    return defer(() => {
      if (params['kayakclickid']) this.keepReferral(String(params['kayakclickid']));
      return this.record.kept().pipe(map((kept) => this.find(params, kept)));
    });
  }

  /** Changes the day for one direction, and stores the search on the device. Null if a lap infant would be left without an adult. */
  changeDay(day: string, isOutbound: boolean) {
    const current = this.search.availabilityRequest()!;
    const request = moveSearch(current, withReturnInOrder({ ...current, [isOutbound ? 'beginDate' : 'endDate']: day }));
    return request && { request, kept: this.record.keep(request) };
  }

  /** Whether the request differs from the current search only in its days, and in what follows from the companions' ages on them. */
  isOnOtherDays(request: AvailabilityRequest) {
    const current = this.record.ownRequest();
    if (!current || isSameSearch(request, current)) return false;
    const moved = moveSearch(current, request);
    return !!moved && isSameSearch(request, moved);
  }

  /** The chosen outbound flight and bundle, and the agreed price. After a restart, they are only on the device. */
  readWayOut(): Observable<PreselectedFare | null> {
    return forkJoin([
      this.storage.getItem<JourneyFareKey>(AppStorageKey.OutboundFlightKey),
      this.storage.getItem<string>(AppStorageKey.OutboundBundleKey),
      this.storage.getItem<SelectedFare>(AppStorageKey.OutboundAgreedFare),
    ]).pipe(map(([flight, bundleCode, agreedFare]) => flight && { journeyKey: flight.journeyKey, bundleCode, agreedFare }));
  }

  private find(params: Params, kept: AvailabilityRequest | null) {
    const found = Object.keys(params).length ? buildWithParams(params) : this.takeUp(kept);
    const request = this.onFutureDays(found);
    if (request.beginDate !== found.beginDate && found.beginDate !== this.reportedDay) {
      this.reportedDay = found.beginDate;
      const text = 'These days have passed, so we looked for later flights.';
      void this.notifications.showNotification(text, { type: NotificationType.Info, timeout: 5000 });
    }
    return inCurrencyOf(kept && this.onFutureDays(kept), request);
  }

  /** An old bookmark, or a tab that was left open for weeks, has days in the past. */
  private onFutureDays(search: AvailabilityRequest) {
    const later = withReturnInOrder(refreshStaleSearchDates(search, this.clock.today));
    return later.beginDate === search.beginDate ? later : (moveSearch(search, later) ?? later);
  }

  /** The address has no parameters after a login. */
  private takeUp(kept: AvailabilityRequest | null) {
    if (kept) return kept;
    // The flights still in hand may be those of a member who has logged out since then.
    this.record.write({ request: null, found: null });
    throw new Error('There is no search to show flights for');
  }

  /** Remembers the referring site, which is notified of a booking made within a day. */
  private keepReferral(sid: string) {
    const referral: ExternalReferral = { sid, externalReferralType: ExternalReferralType.KAYAK, expiry: dayjs().add(1, 'day').format() };
    this.storage.setItem(AppStorageKey.ExternalReferral, referral);
  }
}
