import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { Router } from '@angular/router';
import { getFlightDurationFromJourney } from '../../../core/flight-status/flight-durations';
import { getStopsAndZuvedIdovsFromJourney } from '../../../core/flight-status/stop-count';
import { FeatureFlag } from '../../../core/model/feature-flag';
import type { AvailabilityJourney } from '../../../core/model/flights/availability';
import { formatFlightTimes } from '../../../core/model/time/station-time';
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

/** The header of the bundle page: the flight, the currency and a link to the comparison of bundles. */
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
  /** Emits when the traveller wants to edit the search. */
  readonly searchEdited = output();

  private readonly isRedesigned = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.HeaderRedesign);
  protected readonly showsSearch = searchInHeader();
  /** After a login there is no page behind this one, so Back leads to the flights this one was chosen from. */
  protected readonly flights = inject(Router).url.replace('/bundle', '');
  /** Where a login started here returns to. */
  protected readonly results = computed(() => (this.isOutbound() ? MobileBookingRoutes.Outbound : MobileBookingRoutes.Return));
  protected readonly stations = computed(() => {
    const { origin, destination } = this.journey().designator;
    return [origin, destination].map((code) => this.search.stationInformation()[code] ?? { iataStationCode: code, locationName: '' });
  });
  protected readonly title = computed(() => {
    const { origin, destination } = this.journey().designator;
    return this.isRedesigned() ? `Select Flight Option: ${origin}→${destination}` : 'Select Flight Option';
  });
  protected readonly times = computed(() => formatFlightTimes(this.journey().designator));
  protected readonly stops = computed(() => getStopsAndZuvedIdovsFromJourney(this.journey(), true));
  protected readonly duration = computed(() => getFlightDurationFromJourney(this.journey(), true));
}
