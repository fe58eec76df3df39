/*
 * Wraps the shared journey card and answers its request for trip details by opening them in a
 * modal. Some inputs only shape the card, some only the details, and the journey, its status and
 * the station information go to both. Nothing is kept here between clicks, so each one creates a
 * new modal from the current inputs.
 */
import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import type { Journey } from '../../core/model/booking/booking';
import type { KnownStatus } from '../../core/model/flights/journey-times';
import type { StationInformationMap } from '../../core/model/resources';
import { ModalService } from '../../ui/modal/modal-service';
import { JourneyCardInfo } from '../../widgets/journey/journey-card-info';
import { FlightDetails } from './flight-details';

/** A journey's card that opens its flight details. */
@Component({
  selector: 'booking-mobile-journey-card-info',
  imports: [JourneyCardInfo],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-journey-card-info
      [journey]="journey()"
      [infoType]="infoType()"
      [useStatusInfo]="useStatusInfo()"
      [hideTripDetails]="hideTripDetails()"
      [flightStatusResult]="flightStatusResult()"
      [hideBundle]="hideBundle()"
      [bundleCode]="bundleCode()"
      [hideBoardingTime]="hideBoardingTime()"
      [stationInformation]="stationInformation()"
      (tripDetailsClicked)="showTripDetails()"
    />
  `,
})
export class MobileJourneyCardInfo {
  private readonly modals = inject(ModalService);

  readonly journey = input.required<Journey>();
  readonly flightStatusResult = input<KnownStatus>();
  /**
   * This input and those down to `hideBoardingTime` go straight to the card and are not passed to
   * the details.
   */
  readonly infoType = input<'simple' | 'detailed'>('simple');
  readonly hideTripDetails = input(false, { transform: booleanAttribute });
  readonly useStatusInfo = input(false, { transform: booleanAttribute });
  readonly hideBundle = input(false, { transform: booleanAttribute });
  readonly bundleCode = input<string | null>();
  readonly hideBoardingTime = input(false, { transform: booleanAttribute });
  /** This input and the next are only for the details. */
  readonly hideGateInfo = input(false, { transform: booleanAttribute });
  /** Guests on the list see it in any case. */
  readonly showStandbyList = input(false, { transform: booleanAttribute });
  /**
   * Required because both the card and the details take it.
   */
  readonly stationInformation = input.required<StationInformationMap>();

  /**
   * The signals are read at the moment of the click and handed over as plain values, so an open
   * modal doesn't follow later changes to these inputs. The standby flag is on if the page asks
   * for it or the first segment is marked as standby; a journey without segments counts as not
   * standby.
   */
  protected async showTripDetails() {
    const modal = await this.modals.createModalWithAnalyticsEvent({
      component: FlightDetails,
      componentProps: {
        journey: this.journey(),
        flightStatusResult: this.flightStatusResult(),
        hideGateInfo: this.hideGateInfo(),
        showStandbyList: this.showStandbyList() || !!this.journey().segments[0]?.isStandby,
        stationInformation: this.stationInformation(),
      },
      modalName: 'flight-details-modal',
    });
    // Creating the modal doesn't show it, so it must be presented once it exists.
    await modal.present();
  }
}
