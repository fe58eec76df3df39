import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { TabName } from '../../core/navigation/tab-name';
import { TopNavbar } from '../../ui/header/top-navbar';
import { scrollUpWithTab } from '../../ui/page/scroll-up-with-tab';
import { Sky } from '../../ui/sky/sky';
import { SkinnyBannerSlot } from '../../widgets/skinny-banner/skinny-banner-slot';
import { FlightSearch } from './flight-search';
import type { PastSearchEntry } from './past-searches';
import { SearchService } from './search-service';
import { SearchStart } from './search-start';

/** The parts of a search that are known before the traveller fills in the form. */
const beginSearch = (origin = '', destination = ''): AvailabilityRequest => ({
  origin,
  destination,
  beginDate: '',
  endDate: null,
  passengers: { types: [] },
  infantCount: 0,
});

/** The first page of the booking tab: the flight search. */
@Component({
  selector: 'app-booking',
  imports: [FlightSearch, IonContent, SkinnyBannerSlot, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <app-sky><booking-mobile-top-navbar headerTitle="Truly Qira™ Flights Await" /></app-sky>
      <div class="page-column">
        <app-skinny-banner-slot>
          <booking-mobile-flight-search
            [initialRequest]="initialRequest()"
            [pastSearches]="pastSearches()"
            [isSearching]="start.isSearching()"
            (searchSubmit)="onSearchSubmit($event)"
            (pastSearchSubmit)="onSearchSubmit($event, true)"
          />
        </app-skinny-banner-slot>
      </div>
    </ion-content>
  `,
})
export class SearchPage implements ViewWillEnter, ViewWillLeave {
  private readonly searches = inject(SearchService);
  protected readonly start = inject(SearchStart);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);

  private readonly content = viewChild(IonContent);
  private readonly form = viewChild.required(FlightSearch);

  protected readonly pastSearches = signal<readonly PastSearchEntry[]>([]);
  protected readonly initialRequest = signal<AvailabilityRequest | null>(null);
  /** Whether the next visit prefills the form: at first, and again after a search was started. */
  private beginsAnew = true;

  constructor() {
    scrollUpWithTab(TabName.Booking, this.content);
  }

  /**
   * Prefills the stations from a link, or else the origin of the last search. Without either, the form fills in the member's preferred
   * airport. Keeps what the traveller has filled in while they visit another tab.
   */
  ionViewWillEnter() {
    const { origin, destination } = this.route.snapshot.queryParams as { origin?: string; destination?: string };
    const isKept = !this.beginsAnew && !origin && !destination;
    this.beginsAnew = false;
    this.searches
      .getPastSearches()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((entries) => {
        this.pastSearches.set(entries);
        if (isKept) return;
        const lastOrigin = destination ? undefined : entries[0]?.search.origin;
        this.initialRequest.set(beginSearch(origin ?? lastOrigin, destination));
      });
    // The link's stations apply only once.
    if (origin || destination) void this.router.navigate([], { relativeTo: this.route, replaceUrl: true });
  }

  ionViewWillLeave() {
    this.form().closeCalendar();
  }

  protected onSearchSubmit(request: AvailabilityRequest, isPastSearch = false) {
    this.beginsAnew = true;
    this.start.search(request, isPastSearch).pipe(takeUntilDestroyed(this.destroyRef)).subscribe();
  }
}
