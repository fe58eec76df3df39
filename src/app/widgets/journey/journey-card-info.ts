import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { DATE_TIME_DISPLAY_FORMAT, TIME_DISPLAY_FORMAT } from '../../core/config/date-formats';
import { getFlightDurationFromJourney } from '../../core/flight-status/flight-durations';
import { getFirstLegKey, getLastLegKey } from '../../core/flight-status/next-day-delays';
import type { Journey, Segment } from '../../core/model/booking/booking';
import { formatFlightDesignator } from '../../core/model/flights/flight-number';
import { FlightStatus, SegmentType } from '../../core/model/flights/flight-status';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import { lostFlightText } from '../../core/model/flights/lost-flight';
import type { StationInformationMap } from '../../core/model/resources';
import { dateOf } from '../../core/model/time/calendar-day';
import { formatDateTime, isRedEye } from '../../core/model/time/station-time';
import { CarrierCodesMap } from '../../core/navigation/carrier-codes';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';
import { Chevron } from '../../ui/icons/chevron';
import { AvailabilityCardBadges } from './availability-card-badges';
import { JourneyLineBreakdown } from './journey-line-breakdown';

/** Marks another airline's flight with an asterisk. The page around the card names the airline. */
const mark = (number: string, carrierCode: string | null | undefined) => number + (CarrierCodesMap[carrierCode ?? ''] ? '*' : '');

const numberOf = ({ identifier }: Segment) => mark(formatFlightDesignator(identifier), identifier?.carrierCode);
const formerNumberOf = ({ identifier, legs }: Segment) => mark(formatFlightDesignator(identifier), legs[0]?.legInfo?.operatingCarrier);

const timeOfDay = (time: string) => formatDateTime(time, TIME_DISPLAY_FORMAT);
/** Names the day only if it isn't the same as the other time's. */
export const formatBeside = (other: string, time: string) =>
  dateOf(time) === dateOf(other) ? TIME_DISPLAY_FORMAT : DATE_TIME_DISPLAY_FORMAT;

/** A chosen journey: flights, times, stations and stops, either as scheduled or with the live status. */
@Component({
  selector: 'shared-journey-card-info',
  imports: [AvailabilityCardBadges, ButtonsTextLink, Chevron, JourneyLineBreakdown, NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './journey-card-info.html',
})
export class JourneyCardInfo {
  readonly journey = input.required<Journey>();
  readonly infoType = input<'simple' | 'detailed'>('simple');
  readonly hideTripDetails = input(false, { transform: booleanAttribute });
  /** Shows the live status. Otherwise the card keeps to the schedule, whatever the status is. */
  readonly useStatusInfo = input(false, { transform: booleanAttribute });
  readonly flightStatusResult = input<KnownStatus>();
  readonly hideBottomRow = input(false, { transform: booleanAttribute });
  /** Greys out a flight that is being replaced. */
  readonly muted = input(false, { transform: booleanAttribute });
  readonly hideBundle = input(false, { transform: booleanAttribute });
  readonly bundleCode = input<string | null>();
  readonly hideBoardingTime = input(false, { transform: booleanAttribute });
  /** Shows that the guests have cancelled the flight, which its status doesn't tell. */
  readonly gone = input(false, { transform: booleanAttribute });
  /** The journey before a change. The card shows differences from it in green, and next to a live status its former times. */
  readonly oldFlightData = input<Journey | null>();
  readonly tripDetailsLabel = input('Trip Details');
  readonly stationInformation = input.required<StationInformationMap>();

  readonly tripDetailsClicked = output();

  /** The live status, if this card shows it. */
  private readonly live = computed(() => (this.useStatusInfo() ? this.flightStatusResult() : undefined));
  private readonly status = computed(() => this.live()?.statusPacks?.[this.journey().journeyKey]?.status);

  protected readonly duration = computed(() => getFlightDurationFromJourney(this.journey(), true, this.flightStatusResult()));
  protected readonly isGone = computed(() => this.gone() || this.status() === FlightStatus.Cancelled);
  /** The guests miss a connection, and can't arrive as booked. */
  protected readonly isArrivalLost = computed(() => !!this.live() && !this.isGone() && !!lostFlightText(this.journey(), this.live()));
  protected readonly isStandby = computed(() => !!this.journey().segments[0]?.isStandby);
  // Some of the airline's responses leave out the segment type, so a missing type doesn't mean another airline's flight.
  private readonly interline = computed(() =>
    this.journey().segments.some(({ segmentType }) => !!segmentType && segmentType !== SegmentType.Normal),
  );
  protected readonly hasTripDetails = computed(() => !this.hideTripDetails() && !this.interline());
  protected readonly tripDetailsAriaLabel = computed(() => {
    const flights = this.journey().segments.map(({ identifier }) => formatFlightDesignator(identifier));
    return `${flights.join(', ')} ${this.tripDetailsLabel()}${this.isStandby() ? ' & Standby List' : ''}`;
  });

  protected readonly numbers = computed(() => {
    const former = this.oldFlightData()?.segments;
    return this.journey().segments.map((segment, i) => {
      const number = numberOf(segment);
      return { number, changed: !!former && (!former[i] || number !== formerNumberOf(former[i])) };
    });
  });

  private readonly shownDeparture = computed(
    () => this.live()?.departureDisplayTimes?.[getFirstLegKey(this.journey())]?.time || this.journey().designator.departure,
  );
  private readonly shownArrival = computed(
    () => this.live()?.arrivalDisplayTimes?.[getLastLegKey(this.journey())]?.time || this.journey().designator.arrival,
  );
  /** Whether the arrival on the card is on a later day than the departure beside it, whatever was booked. */
  protected readonly landsNextDay = computed(() => isRedEye(this.shownDeparture(), this.shownArrival()));

  protected readonly times = computed(() => {
    const planned = (this.live() && this.oldFlightData()?.designator) || this.journey().designator;
    const [shownDeparture, shownArrival] = [this.shownDeparture(), this.shownArrival()];
    const departureFormat = formatBeside(planned.departure, shownDeparture);
    const formerArrivalFormat = formatBeside(planned.arrival, shownArrival);
    const moved = (shown: string, before: string) => !this.isGone() && shown !== before;
    return {
      departure: formatDateTime(shownDeparture, departureFormat),
      arrival: formatDateTime(shownArrival, TIME_DISPLAY_FORMAT),
      formerDeparture: moved(shownDeparture, planned.departure) ? formatDateTime(planned.departure, departureFormat) : '',
      formerArrival:
        !this.isArrivalLost() && moved(shownArrival, planned.arrival) ? formatDateTime(planned.arrival, formerArrivalFormat) : '',
    };
  });

  protected readonly boardingTime = computed(() => {
    if (this.hideBoardingTime() || this.interline() || !this.isAhead()) return '';
    const time = this.live()?.boardingDisplayTimes?.[getFirstLegKey(this.journey())]?.time ?? '';
    return formatDateTime(time, formatBeside(this.shownDeparture(), time));
  });
  /** The row above the times is visible if it may contain a boarding time or "Next Day". */
  protected readonly hasBoardingRow = computed(() => (this.isAhead() && !this.hideBoardingTime()) || this.landsNextDay());

  protected readonly ends = computed(() => {
    const { designator } = this.journey();
    const former = this.oldFlightData()?.designator;
    return (['origin', 'destination'] as const).map((end) => {
      const time = end === 'origin' ? 'departure' : 'arrival';
      return {
        code: designator[end],
        station: this.stationInformation()[designator[end]],
        moved: !!former && former[end] !== designator[end],
        retimed: !this.useStatusInfo() && !!former && timeOfDay(former[time]) !== timeOfDay(designator[time]),
      };
    });
  });

  protected showTripDetails() {
    this.tripDetailsClicked.emit();
  }

  private isAhead() {
    return this.useStatusInfo() && !this.isGone() && this.status() !== FlightStatus.Past;
  }
}
