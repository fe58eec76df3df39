/*
 * Turns a journey and, if there is one, its live status into one view object per flight, which the
 * template draws as cards. Durations, layovers, amenities and aircraft are worked out for the
 * whole journey first and then picked out by segment key, while the times, gates and stations of
 * each end are looked up by leg key. Everything is derived from the inputs through computed
 * signals, so a status or seat maps that arrive later update the cards without any call from the
 * parent.
 */
import { DecimalPipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { DATE_TIME_DISPLAY_FORMAT, TIME_DISPLAY_FORMAT } from '../../core/config/date-formats';
import { getFlightDurationsFromJourney, getLayoverTimesFromJourney } from '../../core/flight-status/flight-durations';
import { getFirstLegKey, getLegDelayedToNextDay } from '../../core/flight-status/next-day-delays';
import { getAircraftSpecsFromJourney } from '../../core/model/flights/aircraft-specs';
import { formatFlightDesignator } from '../../core/model/flights/flight-number';
import { FlightStatus } from '../../core/model/flights/flight-status';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import type { StationInformationMap } from '../../core/model/resources';
import { airlineNow } from '../../core/model/time/airline-now';
import { formatDateTime, isRedEye } from '../../core/model/time/station-time';
import { DAY } from '../../core/model/time/time-lengths';
import { CarrierCodesMap } from '../../core/navigation/carrier-codes';
import type { SeatMap } from '../../core/seats/seat-map';
import { Spinner } from '../../ui/buttons/spinner';
import { Clock } from '../../ui/icons/clock';
import { Roundtrip } from '../../ui/icons/roundtrip';
import { StatusLabel } from '../../widgets/journey/status-label';
import { CabinView } from '../../widgets/seat-map/cabin-view';
import { getJourneyAmenities } from '../amenities';
import { cityWithCode } from './city-with-code';
import { JourneyDetailsExpandingDropdown } from './journey-details-expanding-dropdown';
import { JourneyDetailsThruFlights } from './journey-details-thru-flights';
import type { ShownJourney, ShownLeg, ShownSegment } from './shown-journey';
import { StandbyGuests } from './standby-guests';
import { StationDisplayV2 } from './station-display-v2';

/** For how many whole days after its departure a flight's standby list is shown. */
const STANDBY_DAYS = 7;

/** Shows a journey flight by flight, with a card of details for each. */
@Component({
  selector: 'shared-journey-details-breakdown',
  imports: [
    CabinView,
    Clock,
    DecimalPipe,
    JourneyDetailsExpandingDropdown,
    JourneyDetailsThruFlights,
    Roundtrip,
    Spinner,
    StandbyGuests,
    StationDisplayV2,
    StatusLabel,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-col gap-4' },
  templateUrl: './journey-details-breakdown.html',
})
export class JourneyDetailsBreakdown {
  readonly journey = input.required<ShownJourney>();
  /** If given, the flights are shown with their current status. */
  readonly flightStatusResult = input<KnownStatus>();
  readonly showSeatMaps = input(false, { transform: booleanAttribute });
  /** Null or undefined until they have loaded. */
  readonly seatMaps = input<readonly SeatMap[] | null>();
  /**
   * Only a request: the list also needs a last leg that departed recently enough, or not yet.
   */
  readonly showStandbyList = input(false, { transform: booleanAttribute });
  /**
   * Drops the gates from both ends of each flight, even if the status has them.
   */
  readonly hideGateInfo = input(false, { transform: booleanAttribute });
  /** Whether the airline knows more about these flights than their times. */
  readonly isAvailable = input(true, { transform: booleanAttribute });
  readonly stationInformation = input.required<StationInformationMap>();

  /**
   * The last leg of the last flight decides for the whole journey, so the list stays available
   * until that leg is too old. A journey without segments or legs shows none.
   */
  protected readonly standbyListVisible = computed(() => {
    const last = this.journey().segments.at(-1)?.legs.at(-1);
    return this.showStandbyList() && !!last && hasStandbyList(last);
  });

  /**
   * Reads all its inputs in one computed, so a change to any of them, such as the seat maps
   * arriving, rebuilds the whole list of flights.
   */
  protected readonly flights = computed(() => {
    const [journey, status] = [this.journey(), this.flightStatusResult()];
    const durations = getFlightDurationsFromJourney(journey, true, status);
    const layovers = getLayoverTimesFromJourney(journey, true, status);
    const amenities = getJourneyAmenities(journey);
    const aircraft = getAircraftSpecsFromJourney(journey);
    // The segment key joins the separate results, so it must be unique within the journey. A
    // flight that a result doesn't mention gets undefined there.
    return journey.segments.map((segment) => {
      const { segmentKey, identifier, designator } = segment;
      const pack = status?.statusPacks?.[segmentKey];
      return {
        segment,
        number: formatFlightDesignator(identifier),
        operatedBy: CarrierCodesMap[identifier?.carrierCode ?? ''],
        duration: durations[segmentKey],
        pack,
        isCanceled: pack?.status === FlightStatus.Cancelled,
        departure: this.endOf(segment, 'departure'),
        arrival: this.endOf(segment, 'arrival'),
        connection: cityWithCode(designator.destination, this.stationInformation()),
        layover: layovers[segmentKey],
        amenities: amenities[segmentKey],
        aircraft: aircraft[segmentKey],
        seatMap: this.findSeatMap(segment),
      };
    });
  });

  /**
   * Gives undefined while the maps are loading, and also when none of them departs from the
   * flight's origin.
   */
  private findSeatMap({ designator }: ShownSegment) {
    // If the plane stops on the way, there is a map for each leg. The first one is enough, because the cabin is the same.
    const seatMap = this.seatMaps()?.find(({ departureStation }) => departureStation === designator.origin);
    return seatMap && { seatMap };
  }

  /**
   * Builds what is shown at one end of a flight. The value of `end` is also the prefix of the
   * status fields, so "arrival" reads `arrivalDisplayTimes` and `arrivalDisplayGates`.
   */
  private endOf({ designator, legs }: ShownSegment, end: 'departure' | 'arrival') {
    const status = this.flightStatusResult();
    const isDeparture = end === 'departure';
    // The status is kept by leg, so a flight departs with its first leg and arrives with its last.
    // For legs a, b and c, the departure is looked up under a and the arrival under c.
    const legKey = (isDeparture ? legs[0] : legs.at(-1))?.legKey ?? '';
    // The planned and the updated time share one format. `StationDisplayV2` compares its two times
    // as text, so with different formats an unchanged time would look like a changed one.
    const format = getLegDelayedToNextDay(legKey, status)[end] ? DATE_TIME_DISPLAY_FORMAT : TIME_DISPLAY_FORMAT;
    const updated = status?.[`${end}DisplayTimes`]?.[legKey]?.time;
    // The day is counted from the start of the whole journey, not of this flight, so a second
    // flight is measured against the first one's departure. The updated departure is preferred,
    // and an empty one falls back to the planned time.
    const begin = status?.departureDisplayTimes?.[getFirstLegKey(this.journey())]?.time || this.journey().designator.departure;
    const code = isDeparture ? designator.origin : designator.destination;
    return {
      code,
      station: this.stationInformation()[code],
      time: formatDateTime(designator[end], format),
      updatedTime: formatDateTime(updated, format),
      gate: this.hideGateInfo() ? undefined : status?.[`${end}DisplayGates`]?.[legKey]?.gate,
      redEye: isRedEye(begin, updated || designator[end]),
    };
  }
}

/**
 * The extra day lets the seventh day count in full: a departure on 1 May at 10:00 passes until
 * just before 10:00 on 9 May. A future departure gives a negative difference and passes too, while
 * a date that can't be parsed gives NaN and fails.
 */
const hasStandbyList = ({ designator }: ShownLeg) => airlineNow() - Date.parse(designator.departure) < (STANDBY_DAYS + 1) * DAY;
