import { ChangeDetectionStrategy, Component, computed, inject, input, output } from '@angular/core';
import { FeatureFlag } from '../../../core/model/feature-flag';
import { MobileBookingRoutes } from '../../../core/navigation/routes';
import { FeatureFlagService } from '../../../platform/flags/feature-flag-service';
import { TopNavbar } from '../../../ui/header/top-navbar';
import { Sky } from '../../../ui/sky/sky';
import { ModifySearchContainer } from '../../search/modify/modify-search-container';
import { searchInHeader } from '../../search/modify/search-in-header';
import { countGuests } from '../../search/past-searches';
import { AvailabilityHelperService } from '../availability/availability-helper-service';
import { LoyaltyToggle } from '../points/loyalty-toggle';

/** The header of the results: the direction being chosen, the guests and the currency. */
@Component({
  selector: 'app-results-header',
  imports: [LoyaltyToggle, ModifySearchContainer, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  templateUrl: './results-header.html',
})
export class ResultsHeader {
  protected readonly search = inject(AvailabilityHelperService);

  readonly isOutbound = input.required<boolean>();

  /** Emits when the traveller wants to edit the search. */
  readonly searchEdited = output();

  private readonly isRedesigned = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.HeaderRedesign);
  protected readonly showsSearch = searchInHeader();
  protected readonly base = MobileBookingRoutes.Base;
  /** Where a login started here returns to. */
  protected readonly results = computed(() => (this.isOutbound() ? MobileBookingRoutes.Outbound : MobileBookingRoutes.Return));

  private readonly stations = computed(() => {
    const { origin = '', destination = '' } = this.search.availabilityRequest() ?? {};
    return this.isOutbound() ? [origin, destination] : [destination, origin];
  });
  protected readonly title = computed(() =>
    this.isRedesigned()
      ? `Select Your Flight: ${this.stations().join('→')}`
      : `Select Your ${this.isOutbound() ? 'Outbound' : 'Return'} Flight`,
  );
  protected readonly summary = computed(() => {
    const request = this.search.availabilityRequest();
    const guests = request ? countGuests(request) : 0;
    // Reserves the line until the search is known.
    return guests ? `${this.stations().join(' → ')} · ${guests} ${guests === 1 ? 'Guest' : 'Guests'}` : '\u00a0';
  });
}
