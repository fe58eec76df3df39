import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { PassengerAddressStatus } from '../../core/booking/my-trips-documents';
import { PassengerService } from '../../core/guests/passenger-service';
import { StoreService } from '../../core/state/store-service';
import { beginsWithAll } from '../travel-info/apply-to-all';
import { InternationalHubService } from '../travel-info/international-hub-service';
import { travelStep } from '../travel-info/travel-step';
import { TravelStepFrame } from '../travel-info/travel-step-frame';
import type { SavedContact } from './emergency-contact-form';
import { EmergencyContactForm } from './emergency-contact-form';
import { contactTexts, emergencyContactWrites } from './emergency-contact-writes';

/** The step for the emergency contact. An infant's page shows and changes the contact of the guest who carries the infant. */
@Component({
  selector: 'app-emergency-contact',
  imports: [EmergencyContactForm, TravelStepFrame],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-travel-step-frame [page]="step" [name]="info()?.paxName">
      @if (info(); as info) {
        <shared-emergency-contact-form
          [emergencyAddressInfo]="info"
          [countries]="resources()?.countries?.values ?? []"
          [busy]="step.busy()"
          (save)="save($event)"
        />
      }
    </app-travel-step-frame>
  `,
})
export class EmergencyContactPage {
  private readonly hub = inject(InternationalHubService);
  private readonly passengers = inject(PassengerService);
  protected readonly resources = toSignal(inject(StoreService).primaryResources$);

  protected readonly step = travelStep('EC');
  protected readonly info = computed(() => {
    const [booking, query] = [this.step.booking(), this.step.query()];
    if (!booking) return undefined;
    const info = this.hub.getEmergencyContactInfo(booking, query);
    const contacts = booking.passengers.map(({ value }) => contactTexts(value));
    const own = contacts[booking.passengers.findIndex(({ value }) => value.passengerKey === query.paxKey)] ?? [];
    return { ...info, allGuests: contacts.length > 1 ? beginsWithAll(own, contacts) : null };
  });

  protected save({ contact, allGuests, then }: SavedContact) {
    const query = this.step.query();
    this.step.save(({ recordLocator, ...booking }) => {
      const trip = { recordLocator: recordLocator ?? '' };
      return emergencyContactWrites(booking, query, contact, allGuests).map(({ passengerKey, addressKey }) =>
        addressKey
          ? this.passengers.updatePassengerAddress({ ...trip, passengerKey, addressKey, addressDetails: contact })
          : this.passengers.addPassengerAddress({
              ...trip,
              passengerKey,
              addressDetails: { status: PassengerAddressStatus.Emergency, ...contact },
            }),
      );
    }, then);
  }
}
