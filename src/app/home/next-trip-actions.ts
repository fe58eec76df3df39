import { inject, Injectable } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Router } from '@angular/router';
import { MobileOtherRoutes } from '../core/navigation/routes';
import type { NextTripDisplayData } from '../flight-status/next-trip/next-trip-data';
import { ErrorService } from '../platform/errors/error-service';
import { lazily } from '../platform/loading/lazily';
import { NetworkService } from '../platform/network/network-service';
import { NotificationService, NotificationType } from '../platform/notifications/notification-service';
import { OPEN_TRIP } from '../trips/finished-change/open-trip';
import { ModalService } from '../ui/modal/modal-service';

const loadFlightDetails = () => lazily(() => import('../flight-status/flight-details/flight-details'));

/** Carries out what is pressed on the next trip's card. */
@Injectable({ providedIn: 'root' })
export class NextTripActions {
  private readonly router = inject(Router);
  private readonly openTrip = inject(OPEN_TRIP);
  private readonly modals = inject(ModalService);
  private readonly notifications = inject(NotificationService);
  private readonly errors = inject(ErrorService);
  /** Nothing until it is known, which counts as connected. */
  private readonly network = toSignal(inject(NetworkService).networkConnection$);

  /** Brings what must open without a network too. */
  prepare() {
    loadFlightDetails().catch(() => undefined);
  }

  async showFlightDetails({ statusResult, stationInformation }: NextTripDisplayData) {
    try {
      const { FlightDetails } = await loadFlightDetails();
      const modal = await this.modals.createModalWithAnalyticsEvent({
        component: FlightDetails,
        componentProps: { journey: statusResult.journey, flightStatusResult: statusResult, stationInformation },
        modalName: 'flight-details-modal',
      });
      await modal.present();
    } catch (error) {
      this.errors.processError(error);
      const text = 'Unable to load flight information. Please try again.';
      void this.notifications.showNotification(text, { type: NotificationType.Error });
    }
  }

  editTrip({ recordLocator, retrieveBookingRequest: { lastName }, statusResult }: NextTripDisplayData) {
    if (this.network()?.connected === false) return this.router.navigateByUrl(MobileOtherRoutes.Offline);
    return this.openTrip({ recordLocator, lastName, journeyKey: statusResult.journey.journeyKey });
  }
}
