/*
 * Connects the address form to the booking. The booking and the query give the info that the form
 * starts from, and the form's save event comes back as add or update calls for the guests whose
 * address differs. The travel step supplies the booking, runs these calls and tells the page when
 * they are saved, which is when analytics hears of it.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { PassengerService } from '../../core/guests/passenger-service';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { beginsWithAll } from '../travel-info/apply-to-all';
import { countryOptions } from '../travel-info/country-options';
import { InternationalHubService } from '../travel-info/international-hub-service';
import { findInCountryAddress } from '../travel-info/travel-info';
import { travelStep } from '../travel-info/travel-step';
import { TravelStepFrame } from '../travel-info/travel-step-frame';
import type { SavedAddress } from './destination-address-form';
import { DestinationAddressForm } from './destination-address-form';
import { addressTexts, destinationAddressWrites } from './destination-address-writes';

/** The step for the destination address. An infant's page shows and changes the address of the guest who carries the infant. */
@Component({
  selector: 'app-destination-address',
  imports: [DestinationAddressForm, TravelStepFrame],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-travel-step-frame [page]="step" [name]="info()?.paxName">
      @if (info(); as info) {
        <shared-destination-address-form
          [destinationAddressInfo]="info"
          [countries]="countries()"
          [busy]="step.busy()"
          (save)="save($event)"
        />
      }
    </app-travel-step-frame>
  `,
})
export class DestinationAddressPage {
  private readonly hub = inject(InternationalHubService);
  private readonly passengers = inject(PassengerService);
  private readonly analytics = inject(GoogleAnalyticsService);
  /**
   * Undefined until the store first emits, hence the optional chaining in countries.
   */
  private readonly resources = toSignal(inject(StoreService).primaryResources$);

  protected readonly step = travelStep('DA');
  protected readonly countries = computed(() => countryOptions(this.resources()?.countries.values));
  /**
   * Undefined without a booking, which keeps the form off the page until there is something to
   * fill it with.
   */
  protected readonly info = computed(
    () => {
      const [booking, query] = [this.step.booking(), this.step.query()];
      if (!booking) return undefined;
      const destination = this.hub.destinationInfo(booking, query);
      // Keeps the order of the passengers, because the next line uses a passenger's index to look
      // up the texts.
      const addresses = booking.passengers.map(({ value }) => addressTexts(findInCountryAddress(value.addresses, destination)));
      // If no passenger has this key, findIndex gives -1, the lookup gives undefined and the guest
      // counts as having no texts.
      const own = addresses[booking.passengers.findIndex(({ value }) => value.passengerKey === query.paxKey)] ?? [];
      const allGuests = addresses.length > 1 ? beginsWithAll(own, addresses) : null;
      // Has to stay plain data: the comparison below works on JSON text, where a function or an
      // undefined field leaves no trace and a change to it would go unnoticed.
      return { ...this.hub.getDestinationAddressInfo(booking, query), allGuests };
    },
    // The destination's country comes from the stations, which may load again while the guest types. The form must not start afresh then.
    { equal: (one, other) => JSON.stringify(one) === JSON.stringify(other) },
  );

  protected save({ address, allGuests, foundBy, then }: SavedAddress) {
    const query = this.step.query();
    // The writes are worked out from the booking that the step hands in, not from info. When a
    // save is repeated after the booking was read again, guests who already have the address get
    // no second write.
    this.step.save(
      ({ recordLocator, ...booking }) =>
        destinationAddressWrites(booking, query, this.hub.destinationInfo(booking, query), address, allGuests).map(
          ({ addressKey, ...write }) => {
            const trip = { recordLocator: recordLocator ?? '' };
            // With a key the guest's address at this destination is changed. Without one an
            // address is added, and its details then also carry the status and the station.
            return addressKey
              ? this.passengers.updatePassengerAddress({ ...trip, ...write, addressKey })
              : this.passengers.addPassengerAddress({ ...trip, ...write });
          },
        ),
      then,
      {
        // Reports the submitted country, for example 'google_maps_api' with 'MX'.
        saved: () => this.analytics.pushTag({ event: 'destination_address_saved', event_detail: foundBy, event_detail2: address.country }),
      },
    );
  }
}
