/*
 * Builds sample journeys, statuses and style lists for the widgets that display flight data. Two
 * small functions assemble legs into segments, and the segments make up a nonstop and a connecting
 * journey. The delay data refers to those journeys by journey key and leg key, so the keys have to
 * stay in step across the fields.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import type { Journey } from '../../core/model/booking/booking';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { Badge } from '../../widgets/badge/badge';
import { Callout } from '../../widgets/callout/callout';
import { PassengerDisplay } from '../../widgets/guest/passenger-display';
import { HeroText } from '../../widgets/hero/hero-text';
import { InternationalGovBanner } from '../../widgets/hero/international-gov-banner';
import { JourneyCardInfo } from '../../widgets/journey/journey-card-info';
import { StatusLabel } from '../../widgets/journey/status-label';
import { AppPrice } from '../../widgets/price/app-price';
import { UiPrice } from '../../widgets/price/ui-price';
import { Ticket, TicketSection } from '../../widgets/ticket/ticket';

/**
 * Takes clock times and puts them all on one fixed day, so a leg cannot run past midnight. '12:40'
 * becomes '2027-06-11T12:40:00' in the designator and the same with a Z in legInfo; no time zone
 * offset is modelled.
 */
const leg = (legKey: string, origin: string, destination: string, departure: string, arrival: string) => ({
  legKey,
  designator: { origin, destination, departure: `2027-06-11T${departure}:00`, arrival: `2027-06-11T${arrival}:00` },
  legInfo: { departureTimeUtc: `2027-06-11T${departure}:00Z`, arrivalTimeUtc: `2027-06-11T${arrival}:00Z` },
});
/**
 * Spreads the first leg's designator, then overrides destination and arrival with the last leg's;
 * the spread must come first or it would undo them. Segment 601, with BOS to ORD and ORD to DEN,
 * becomes BOS to DEN, 12:40 to 17:00. It needs at least one leg, since the ! checks nothing at run
 * time.
 */
const segment = (number: string, legs: ReturnType<typeof leg>[]) => ({
  segmentKey: number,
  identifier: { carrierCode: 'Q3', identifier: number },
  designator: { ...legs[0]!.designator, destination: legs.at(-1)!.designator.destination, arrival: legs.at(-1)!.designator.arrival },
  fares: [{ productClass: 'EZ' }],
  passengerSegment: [{ value: { passengerKey: 'guest', bundleCode: 'BZU' } }],
  legs,
});

/** Displays of the airline's data: badges, prices, notices, and journeys with their status. */
@Component({
  selector: 'app-displays-section',
  imports: [
    AppPrice,
    Badge,
    Callout,
    HeroText,
    InternationalGovBanner,
    JourneyCardInfo,
    PassengerDisplay,
    StatusLabel,
    Ticket,
    TicketSection,
    UiPrice,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './displays-section.html',
})
export class DisplaysSection {
  /**
   * Has type string[], while the as const on the next two lists keeps their literal types.
   */
  protected readonly colors = ['green', 'red', 'yellow', 'sky-blue', 'gray', 'indigo', 'purple', 'teal', 'sunset-pink', 'gold'];
  protected readonly sizes = ['xs', 'sm', 'md', 'lg', 'xl', 'xxl'] as const;
  protected readonly kinds = ['info', 'success', 'warning', 'danger'] as const;

  protected readonly nonstop: Journey = {
    journeyKey: 'nonstop',
    stops: 0,
    designator: { origin: 'BOS', destination: 'SAN', departure: '2027-06-11T07:05:00', arrival: '2027-06-11T09:57:00' },
    segments: [segment('214', [leg('1', 'BOS', 'SAN', '07:05', '09:57')])],
  };
  /**
   * Three legs in two segments make two stops, ORD and DEN. The journey's designator is written by
   * hand and has to match the first departure, 12:40, and the last arrival, 22:50.
   */
  protected readonly connecting: Journey = {
    journeyKey: 'connecting',
    stops: 2,
    designator: { origin: 'BOS', destination: 'SAN', departure: '2027-06-11T12:40:00', arrival: '2027-06-11T22:50:00' },
    segments: [
      segment('601', [leg('2', 'BOS', 'ORD', '12:40', '14:30'), leg('3', 'ORD', 'DEN', '15:10', '17:00')]),
      segment('88', [leg('4', 'DEN', 'SAN', '18:05', '22:50')]),
    ],
  };
  /**
   * Keyed by station code, with entries for the ends of the journeys but not for the stops
   * between.
   */
  protected readonly stations = {
    BOS: { iataStationCode: 'BOS', locationName: 'Boston', stationName: 'Logan International' },
    SAN: { iataStationCode: 'SAN', locationName: 'San Diego', stationName: 'San Diego International' },
  };
  /**
   * Belongs to the connecting journey. 'connecting' is its journey key, '4departure' joins leg key
   * 4 with the word departure, and 2 is the key of its first leg. That leg was planned for 12:40
   * and is now estimated at 12:55, with boarding at 12:25.
   */
  protected readonly delayed = {
    statusPacks: { connecting: { status: FlightStatus.Delayed, description: '', statuses: [] } },
    delays: { '4departure': { message: '', minutes: 40, displayTimeUTC: '', nextDay: false } },
    departureDisplayTimes: { 2: { time: '2027-06-11T12:55:00', type: 'Estimated' as const } },
    boardingDisplayTimes: { 2: { time: '2027-06-11T12:25:00', type: 'Estimated' as const } },
  };
  /**
   * The packs differ in which texts they fill: a description, a list of statuses, or neither.
   */
  protected readonly packs = [
    { status: FlightStatus.OnTime, description: 'In the Air', statuses: [] },
    {
      status: FlightStatus.Delayed,
      description: '',
      statuses: [{ statusLabel: 'Delayed:' as const, statusDescription: 'Flight to DEN departs at 3:45 pm' }],
    },
    { status: FlightStatus.Early, description: '', statuses: [] },
    { status: FlightStatus.Cancelled, description: '', statuses: [] },
    { status: FlightStatus.Past, description: 'Arrived', statuses: [] },
  ];
}
