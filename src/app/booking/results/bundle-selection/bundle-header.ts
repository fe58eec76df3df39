import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { Router } from '@angular/router';
import { getFlightDurationFromJourney } from '../../../core/flight-status/flight-durations';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { AvailabilityJourney } from '../../../core/model/flights/availability';
import { MobileBookingRoutes } from '../../../core/navigation/routes';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';

import { ButtonsSecondaryDark } from '../../../ui/buttons/buttons-secondary-dark';
import { TopNavbar } from '../../../ui/header/top-navbar';
import { Sky } from '../../../ui/sky/sky';
import { ModifySearchContainer } from '../../search/modify/modify-search-container';
import { searchInHeader } from '../../search/modify/search-in-header';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { LoyaltyToggle } from '../points/loyalty-toggle';
import { FlightDetailsBanner } from './flight-details-banner';

/** The top of the bundle page: the flight in hand, in which currency it is shown, and the way to a comparison. */
@Component({
  selector: 'app-bundle-header',
  imports: [ButtonsSecondaryDark, FlightDetailsBanner, LoyaltyToggle, ModifySearchContainer, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  templateUrl: './bundle-header.html',
})
export class BundleHeader {
  private readonly search = inject(AvailabilityHelperService);

  readonly journey = input.required<AvailabilityJourney>();
  readonly isOutbound = input.required<boolean>();

  readonly compared = output();
  /** The search is to be begun anew. */
  readonly searchEdited = output();

  protected readonly isRedesigned = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.HeaderRedesign);
  protected readonly showsSearch = searchInHeader();
  /** After a login nothing lies behind this page: back leads to the flights among which this one was chosen. */
  protected readonly flights = inject(Router).url.replace('/bundle', '');
  /** Where a login begun here comes back to. */
  protected readonly results = computed(() => (this.isOutbound() ? MobileBookingRoutes.Outbound : MobileBookingRoutes.Return));
  protected readonly stations = computed(() => {
    const { origin, destination } = this.journey().designator;
    return [origin, destination].map((code) => this.search.stationInformation()[code] ?? { iataStationCode: code, locationName: '' });
  });
  protected readonly title = computed(() => {
    const { origin, destination } = this.journey().designator;
    return this.isRedesigned() ? `Select Flight Option: ${origin}→${destination}` : 'Select Flight Option';
  });
  protected readonly duration = computed(() => getFlightDurationFromJourney(this.journey(), true));
}
