import { inject, Injectable } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { filter, Observable, startWith, switchMap, take } from 'rxjs';
import { BundleCode } from '../../../core/model/booking/booking-codes';
import { getBundleName } from '../../../core/model/booking/booking-predicates';
import { CatalogueMessages } from '../../../platform/notifications/catalogue-messages';
import { AlertButtonRole } from '../../../ui/modal/alert-button';
import { AlertService } from '../../../ui/modal/alert-service';
import { escapeHtml } from '../../../ui/modal/escape-html';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { createAvailableFares, selectedFareOf } from '../fares/available-fares';

/** The traveller takes the flight without the rejected bundle, so the trip has to be sold again. */
export const TAKES_NO_FLEX = new Error('The No Flex fare was taken in place of a bundle.');
/** The flight has no other fare left, so the traveller has to choose another one. */
export const TAKES_ANOTHER = new Error('The traveller wants another flight.');

/**
 * Asks how to continue after a bundle was rejected. Its fare costs more than the No Flex fare, and without the bundle it offers nothing
 * extra.
 */
@Injectable({ providedIn: 'root' })
export class BundleRefusal {
  private readonly search = inject(AvailabilityHelperService);
  private readonly alerts = inject(AlertService);
  private readonly messages = inject(CatalogueMessages);
  private readonly router = inject(Router);

  /**
   * Emits if the traveller wants to try the same bundle again; fails if they decide against it. The question waits until the page of the
   * sale, which has the address `url`, is shown.
   */
  ask(isOutbound: boolean, url: string): Observable<void> {
    const direction = this.search.direction(isOutbound);
    const [journey, bundle] = [direction.selectedJourney()!, getBundleName(direction.selectedFare()?.bundleCode)];
    const noFlex = createAvailableFares({
      availability: this.search.availability()!,
      journey,
      guests: this.search.paxNeedingSeatCount(),
    }).find(({ bundleCode, fareKey, soldOut }) => bundleCode === BundleCode.NO && fareKey && !soldOut);
    const [from, to] = [journey.designator.origin, journey.designator.destination].map(
      (code) => this.search.stationInformation()[code]?.locationName ?? code,
    );
    const answer$ = new Observable<void>((subscriber) => {
      const tryAgain = () => {
        // The traveller has dealt with the failure. Other messages may still matter, such as one about a payment.
        this.messages.closeAll();
        subscriber.next();
        subscriber.complete();
      };
      const giveUp = () => {
        this.messages.closeAll();
        if (noFlex) direction.choose(journey, selectedFareOf(noFlex));
        subscriber.error(noFlex ? TAKES_NO_FLEX : TAKES_ANOTHER);
      };
      this.alerts
        .create({
          header: `${bundle} Not Added`,
          message: escapeHtml(`We couldn't add the ${bundle} Bundle to your flight from ${from} to ${to}.`),
          buttons: [
            { text: noFlex ? 'Take No Flex Fare' : 'Choose Another Flight', role: AlertButtonRole.Cancel, callback: giveUp },
            { text: 'Try Again', role: AlertButtonRole.Confirm, callback: tryAgain },
          ],
          backdropDismiss: false,
          modalName: 'bundleRefusedModal',
        })
        .then((alert) => alert.present())
        .catch((error: unknown) => subscriber.error(error));
    });
    return this.router.events.pipe(
      filter((event) => event instanceof NavigationEnd),
      startWith(null),
      filter(() => this.router.url === url),
      take(1),
      switchMap(() => answer$),
    );
  }
}
