import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import type { Observable } from 'rxjs';
import { take } from 'rxjs';
import type { Availability } from '../../../core/model/flights/availability';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { readSession, removeSession, writeSession } from '../../../platform/storage/session-storage';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import type { PreselectedFare, TripDirection } from '../availability/trip-direction';

const TRIP = 'tripBeingChosen';

interface ChosenTrip {
  /** The address of the page where a bundle is being chosen. */
  url: string;
  request: AvailabilityRequest;
  outbound: PreselectedFare | null;
  inbound: PreselectedFare | null;
}

const choiceOf = ({ fare, selectedFare, agreedFare }: TripDirection): PreselectedFare | null =>
  fare() && { journeyKey: fare()!.journeyKey, bundleCode: selectedFare()?.bundleCode, agreedFare: agreedFare() };

/**
 * Keeps the chosen flights in the tab while the traveller chooses a bundle, because a reload or a login in a browser clears the app's
 * memory.
 */
@Injectable({ providedIn: 'root' })
export class KeptTrip {
  private readonly search = inject(AvailabilityHelperService);
  private readonly router = inject(Router);

  keep() {
    const request = this.search.availabilityRequest();
    if (!request) return;
    const { outbound, inbound } = this.search;
    const trip: ChosenTrip = { url: this.router.url, request, outbound: choiceOf(outbound), inbound: choiceOf(inbound) };
    writeSession(TRIP, trip);
  }

  /** Called after the sale, so that going back leads to the flights. */
  forget() {
    removeSession(TRIP);
  }

  /** Repeats the search for the trip chosen on this page; null if there is none. */
  searchAgain(): Observable<Availability> | null {
    const trip = readSession<ChosenTrip>(TRIP);
    if (trip?.url !== this.router.url) return null;
    const { outbound: preselectedOutboundFare, inbound: preselectedInboundFare } = trip;
    // The traveller may have looked at a booked trip in the meantime, and its flights would take the place of the chosen ones.
    this.search.resetValues();
    return this.search.setUp(trip.request, { preselectedOutboundFare, preselectedInboundFare }).pipe(take(1));
  }
}
