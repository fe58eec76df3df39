import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { FlightStatusResult } from '../../core/model/flights/flight-status';
import { FlightStatus } from '../../core/model/flights/flight-status';
import { FlightDetails } from '../../flight-status/flight-details/flight-details';
import { MobileJourneyCardInfo } from '../../flight-status/flight-details/mobile-journey-card-info';
import type { ShownJourney } from '../../flight-status/flight-details/shown-journey';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { ModalService } from '../../ui/modal/modal-service';
import { Sample } from './sample';

/** Times are in UTC hours after the first midnight. The stations are four to seven hours behind UTC. */
function leg(legKey: string, equipmentType: string, from: [string, number, number], to: [string, number, number]) {
  const at = (hour: number, offset = 0) => new Date(Date.UTC(2027, 5, 11) + (hour + offset) * 3_600_000).toISOString().slice(0, 19);
  const [[origin, leaves, departureOffset], [destination, lands, arrivalOffset]] = [from, to];
  return {
    legKey,
    designator: { origin, destination, departure: at(leaves, departureOffset), arrival: at(lands, arrivalOffset) },
    legInfo: {
      departureTimeUtc: `${at(leaves)}Z`,
      arrivalTimeUtc: `${at(lands)}Z`,
      departureTimeVariant: departureOffset * 60,
      arrivalTimeVariant: arrivalOffset * 60,
      equipmentType,
    },
  };
}

const flight = (number: string, ...legs: ReturnType<typeof leg>[]) => ({
  segmentKey: number,
  identifier: { carrierCode: 'Q3', identifier: number },
  designator: { ...legs[0]!.designator, destination: legs.at(-1)!.designator.destination, arrival: legs.at(-1)!.designator.arrival },
  passengerSegment: [{ value: { passengerKey: 'guest', bundleCode: 'BZU' } }],
  legs,
});

const journeyOf = (...segments: ReturnType<typeof flight>[]) => ({
  journeyKey: 'journey',
  stops: segments.flatMap(({ legs }) => legs).length - 1,
  designator: {
    ...segments[0]!.designator,
    destination: segments.at(-1)!.designator.destination,
    arrival: segments.at(-1)!.designator.arrival,
  },
  segments,
});

const nonstop = journeyOf(flight('214', leg('a', '223', ['BOS', 11, -4], ['SAN', 17, -7])));
const overnight = journeyOf(
  flight('601', leg('b', 'E95', ['BOS', 20, -4], ['ORD', 22.5, -5]), leg('c', 'E95', ['ORD', 23.25, -5], ['DEN', 26, -6])),
  flight('88', leg('d', '223', ['DEN', 28, -6], ['SAN', 31.25, -7])),
);

const delayed: Partial<FlightStatusResult> = {
  statusPacks: {
    601: {
      status: FlightStatus.Delayed,
      description: '',
      statuses: [{ statusLabel: 'Delayed:', statusDescription: 'Flight to ORD departs at 4:40 pm' }],
    },
    88: { status: FlightStatus.Cancelled, description: '', statuses: [] },
  },
  departureDisplayTimes: { b: { time: '2027-06-11T16:40:00', type: 'Estimated' } },
  arrivalDisplayTimes: { c: { time: '2027-06-11T20:35:00', type: 'Estimated' } },
  departureDisplayGates: { b: { gate: 'C12', type: 'Estimated' }, d: { gate: 'A4', type: 'Actual' } },
  arrivalDisplayGates: { c: { gate: 'TBD', type: 'Estimated' } },
};

/** The details of a journey, and the card that opens them. */
@Component({
  selector: 'app-flight-details-section',
  imports: [ButtonsSecondary, MobileJourneyCardInfo, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="A journey's card, which opens its details">
      <booking-mobile-journey-card-info [journey]="nonstop" [stationInformation]="stations" />
    </app-sample>
    <app-sample name="A connection overnight">
      <div class="flex flex-wrap gap-3">
        <button type="button" sharedButtonsSecondary size="lg" (click)="open(overnight)">By the Schedule</button>
        <button type="button" sharedButtonsSecondary size="lg" (click)="open(overnight, delayed)">As It Stands</button>
      </div>
    </app-sample>
  `,
})
export class FlightDetailsSection {
  private readonly modals = inject(ModalService);

  protected readonly nonstop = nonstop;
  protected readonly overnight = overnight;
  protected readonly delayed = delayed;
  protected readonly stations = {
    BOS: { iataStationCode: 'BOS', locationName: 'Boston', stationName: 'Logan International' },
    DEN: { iataStationCode: 'DEN', locationName: 'Denver', stationName: 'Denver International' },
    ORD: { iataStationCode: 'ORD', locationName: 'Chicago', stationName: 'O’Hare International' },
    SAN: { iataStationCode: 'SAN', locationName: 'San Diego', stationName: 'San Diego International' },
  };

  protected async open(journey: ShownJourney, flightStatusResult?: Partial<FlightStatusResult>) {
    const modal = await this.modals.createModalWithAnalyticsEvent({
      component: FlightDetails,
      componentProps: { journey, flightStatusResult, showStandbyList: true, stationInformation: this.stations },
      modalName: 'kitFlightDetails',
    });
    await modal.present();
  }
}
