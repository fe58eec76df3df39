import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import type { Booking, LegInfo } from '../model/booking/booking';
import { isNormalSegment } from '../model/booking/booking-predicates';
import { getTimeVariant } from '../model/flights/journey-times';
import { localTimeToUtc } from '../model/time/local-time-to-utc';
import { StatusService } from './status-service';

/** Reads the scheduled times and the aircraft of a booking's legs. */
@Injectable({ providedIn: 'root' })
export class LegService {
  private readonly statusService = inject(StatusService);

  /** By leg key. Legs that other airlines fly are missing. */
  getLegInformationForBooking(booking: Booking): Observable<Partial<Record<string, LegInfo>>> {
    const segments = booking.journeys.flatMap((journey) => journey.segments).filter(isNormalSegment);
    const legs = segments.flatMap((segment) => segment.legs).filter(({ legKey }) => legKey);
    return this.statusService.getLegStatuses(legs.map(({ legKey }) => legKey)).pipe(
      map((statuses) =>
        Object.fromEntries(
          legs.flatMap((leg) => {
            const details = statuses[leg.legKey]?.operationDetails;
            if (!details) return [];
            const { departureTimes, scheduledArrivalTime } = details.tripOperationTimes ?? {};
            const [departureTimeVariant, arrivalTimeVariant] = [getTimeVariant(leg, true), getTimeVariant(leg, false)];
            const information: LegInfo = {
              departureTimeUtc: localTimeToUtc(departureTimes?.scheduled, departureTimeVariant),
              arrivalTimeUtc: localTimeToUtc(scheduledArrivalTime, arrivalTimeVariant),
              // Included because they can't be worked out from booked times and UTC times once the schedule has changed.
              departureTimeVariant,
              arrivalTimeVariant,
              equipmentType: details.equipmentType,
            };
            return [[leg.legKey, information]];
          }),
        ),
      ),
    );
  }
}
