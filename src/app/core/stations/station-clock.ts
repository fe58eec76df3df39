import { inject, Injectable } from '@angular/core';
import { airlineNow } from '../model/time/airline-now';
import { dateOf } from '../model/time/calendar-day';
import { timeInZone } from '../model/time/time-in-zone';
import { StoreService } from '../state/store-service';

/** Knows the time at the stations. A traveller elsewhere may already have another day while a station's flights are still to leave. */
@Injectable({ providedIn: 'root' })
export class StationClock {
  private readonly store = inject(StoreService);

  /** Such as "2027-03-14T17:05". For an unknown station it's the device's own time. */
  readonly now = (stationCode: string | null | undefined) => {
    const stations = this.store.snapshot().primaryResources?.allStations.values;
    const station = stations?.find((each) => each.stationCode === stationCode);
    return timeInZone(station?.locationDetails.timeZoneCode, airlineNow());
  };

  /** Such as "2027-03-14". */
  readonly today = (stationCode: string | null | undefined) => dateOf(this.now(stationCode));
}
