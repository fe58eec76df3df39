/*
 * Opens the dialogs for a guest's lap infant and for linking a loyalty account, with data taken
 * from the trip as it is at that moment. What follows depends on how a dialog closes: the infant
 * dialog hands over to the infant service, and the link dialog has the trip renewed if it returns
 * a number.
 */
import { inject, Injectable } from '@angular/core';
import type { Passenger } from '../../../core/model/booking/booking';
import { isBookingInternational } from '../../../core/model/booking/booking-predicates';
import { lateDialogs } from '../../../ui/modal/late-dialogs';
import { ManageTripService } from '../manage-trip-service';
import type { AddInfantData } from './infant/add-infant-modal';
import { InfantChanges } from './infant/infant-changes';
import type { LinkGuestData } from './link/link-guest-modal';

/** Opens the dialogs about a guest of the trip. They use the page's injector, because the cards are removed when the trip is reloaded. */
@Injectable()
export class GuestDialogs {
  private readonly manage = inject(ManageTripService);
  private readonly infants = inject(InfantChanges);
  /**
   * The imports are inside functions, so a dialog's code is loaded when it is first needed and not
   * with the page.
   */
  private readonly open = lateDialogs({
    infant: () => import('./infant/add-infant-modal').then((file) => file.AddInfantModal),
    link: () => import('./link/link-guest-modal').then((file) => file.LinkGuestModal),
  });

  async openInfantDialog(passenger: Passenger) {
    const hasInfant = !!passenger.infant;
    const international = isBookingInternational(this.manage.trip()?.booking);
    const data: AddInfantData = {
      title: hasInfant ? 'Edit Infant Traveler' : 'Add Infant Traveler',
      subTitle: "Please provide your infant's details for travel arrangements. Lap infants must be under two years old.",
      ctaText: hasInfant ? 'Save Changes' : international ? 'Proceed to Payment' : 'Add Infant Traveler',
      international,
      secondaryButton: true,
      passenger,
    };
    const dialog = await this.open('infant', { title: 'addInfantModal', disableClose: true, data });
    // Runs however the dialog was closed, so the infant service has to decide whether a reload is
    // due.
    dialog?.closed.subscribe(() => this.infants.reloadAfterRefusal());
  }

  /** The airline finds out which guest the number belongs to, so the trip is read again. */
  async showLinkGuest() {
    const trip = this.manage.trip();
    if (!trip) return;
    const numbers = trip.booking.passengers.map(({ value }) => value.program?.number ?? '');
    // Guests without an account give an empty text, which the filter drops: one member among three
    // guests leaves a list of one number.
    const data: LinkGuestData = { recordLocator: trip.recordLocator, accountNumbersInBooking: numbers.filter(Boolean) };
    const dialog = await this.open<string>('link', { title: 'linkGuestModal', data });
    dialog?.closed.subscribe((number) => {
      // Closing without a number means that nothing was linked, so the trip is kept.
      if (number) this.manage.renew();
    });
  }
}
