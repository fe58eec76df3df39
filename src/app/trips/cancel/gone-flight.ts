/*
 * Shows a cancelled flight as a card in its own colour, with the `gone` look passed to both the
 * header and the details. It computes nothing but the label of its region, which names the
 * destination for assistive technology.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { Booking, Journey } from '../../core/model/booking/booking';
import type { StationInformationMap } from '../../core/model/resources';
import { JourneyCardInfo } from '../../widgets/journey/journey-card-info';
import { SuccessJourneyHeader } from '../../widgets/journey/success-journey-header';

/** A flight that the traveller has given back, which must not look like one to catch. */
@Component({
  selector: 'app-gone-flight',
  imports: [JourneyCardInfo, SuccessJourneyHeader],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'block rounded-card bg-gone',
    role: 'region',
    '[attr.aria-label]': "'Canceled flight to ' + journey().designator.destination",
  },
  template: `
    <shared-success-journey-header label="Departing On" gone [journey]="journey()" [booking]="booking()" />
    <shared-journey-card-info
      infoType="detailed"
      gone
      hideBottomRow
      class="border-t border-field/60 px-0.5 pb-1"
      [journey]="journey()"
      [stationInformation]="stationInformation()"
    />
  `,
})
export class GoneFlight {
  readonly journey = input.required<Journey>();
  /**
   * Needed by the header alone; the details below it make do with the flight and the stations.
   */
  readonly booking = input.required<Booking>();
  /**
   * Goes to the details only. The region's label uses the destination code as it stands in the
   * flight.
   */
  readonly stationInformation = input.required<StationInformationMap>();
}
