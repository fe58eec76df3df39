import { inject, Injectable } from '@angular/core';
import type { Params } from '@angular/router';
import dayjs from 'dayjs';
import type { Observable } from 'rxjs';
import { defer, forkJoin, map } from 'rxjs';
import type { ExternalReferral } from '../../../core/booking/booking-commit-service';
import type { JourneyFareKey } from '../../../core/booking/trip-to-sell';
import { ExternalReferralType } from '../../../core/model/booking/request-codes';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { StoreService } from '../../../core/state/store-service';
import { AppStorageKey } from '../../../platform/storage/storage-keys';
import { StorageService } from '../../../platform/storage/storage-service';
import { isSameSearch } from '../../search/past-searches';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { buildWithParams } from '../availability/build-with-params';
import { inCurrencyOf, SearchRecord } from '../availability/search-record';
import type { PreselectedFare } from '../availability/trip-direction';

/** Knows which search the results belong to: the address tells and, once another day was chosen, the device. */
@Injectable({ providedIn: 'root' })
export class SearchedTrip {
  private readonly search = inject(AvailabilityHelperService);
  private readonly record = inject(SearchRecord);
  private readonly store = inject(StoreService);
  private readonly storage = inject(StorageService);
  /** The address that the search in hand began with. */
  private address = '';

  read(params: Params): Observable<AvailabilityRequest> {
    return defer(() => {
      if (params['kayakclickid']) this.keepReferral(String(params['kayakclickid']));
      return this.record.kept().pipe(map((kept) => (Object.keys(params).length ? this.readAddress(params, kept) : this.takeUp(kept))));
    });
  }

  /** Takes another day for one way. The device keeps the search, since the address is outdated from now on. */
  changeDay(day: string, isOutbound: boolean) {
    const request = { ...this.search.availabilityRequest()!, [isOutbound ? 'beginDate' : 'endDate']: day };
    if (request.endDate && request.endDate < request.beginDate) request.endDate = request.beginDate;
    return { request, kept: this.record.keep(request) };
  }

  /** The flight and the bundle chosen for the way out: after a restart only the device knows them. */
  readWayOut(): Observable<PreselectedFare | null> {
    return forkJoin([
      this.storage.getItem<JourneyFareKey>(AppStorageKey.OutboundFlightKey),
      this.storage.getItem<string>(AppStorageKey.OutboundBundleKey),
    ]).pipe(map(([flight, bundleCode]) => flight && { journeyKey: flight.journeyKey, bundleCode }));
  }

  private readAddress(params: Params, kept: AvailabilityRequest | null) {
    const [asked, inHand, address] = [buildWithParams(params), this.record.ownRequest(), JSON.stringify(params)];
    // Pages further back keep their address. A day chosen since for the way back must not be lost on the way through them.
    const isInHand = address === this.address && !!this.store.availabilitySubject.value && inHand && isSameTrip(asked, inHand);
    this.address = address;
    return isInHand ? inHand : inCurrencyOf(kept, asked);
  }

  /** A login comes back without what the address told, and another day chosen has outdated it. */
  private takeUp(kept: AvailabilityRequest | null) {
    if (!kept) throw new Error('There is no search to show flights for');
    return kept;
  }

  /** The site that sent the traveller is told of a booking made within a day. */
  private keepReferral(sid: string) {
    const referral: ExternalReferral = { sid, externalReferralType: ExternalReferralType.KAYAK, expiry: dayjs().add(1, 'day').format() };
    this.storage.setItem(AppStorageKey.ExternalReferral, referral);
  }
}

/** Whatever the days are. */
const isSameTrip = (one: AvailabilityRequest, { beginDate, endDate, ...other }: AvailabilityRequest) =>
  isSameSearch({ ...one, beginDate, endDate }, { ...other, beginDate, endDate });
