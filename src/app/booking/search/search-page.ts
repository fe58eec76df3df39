import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute, Router } from '@angular/router';
import type { ViewWillEnter, ViewWillLeave } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { filter, fromEvent } from 'rxjs';
import type { AvailabilityRequest } from '../../core/model/flights/availability-request';
import { TabName } from '../../core/navigation/tab-name';
import { StoreService } from '../../core/state/store-service';
import { readSession, removeSession, writeSession } from '../../platform/storage/session-storage';
import { TopNavbar } from '../../ui/header/top-navbar';
import { scrollUpWithTab } from '../../ui/page/scroll-up-with-tab';
import { Sky } from '../../ui/sky/sky';
import { SkinnyBannerSlot } from '../../widgets/skinny-banner/skinny-banner-slot';
import type { SearchDraft } from './flight-search';
import { FlightSearch } from './flight-search';
import type { PastSearchEntry } from './past-searches';
import { SearchService } from './search-service';
import { SearchStart } from './search-start';

const SEARCH_DRAFT = 'searchDraft';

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
  private readonly store = inject(StoreService);
  protected readonly start = inject(SearchStart);
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);
  private readonly destroyRef = inject(DestroyRef);

  private readonly content = viewChild(IonContent);
  private readonly form = viewChild.required(FlightSearch);

  protected readonly pastSearches = signal<readonly PastSearchEntry[]>([]);
  protected readonly initialRequest = signal<SearchDraft | null>(null);
  /** Whether the next visit prefills the form: at first, and again after a search was started or a member has logged out. */
  private beginsAnew = true;

  constructor() {
    scrollUpWithTab(TabName.Booking, this.content);
    this.store.onLogOut$
      .pipe(
        filter((why) => why !== 'refused'),
        takeUntilDestroyed(),
      )
      .subscribe(() => (this.beginsAnew = true));
    fromEvent(window, 'pagehide')
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.keepDraft());
  }

  /**
   * Prefills the stations from a link, the draft from before a login, or the origin of the last search. Without any of them, the form fills
   * in the member's preferred airport. Keeps what the traveller has filled in while they visit another tab.
   */
  ionViewWillEnter() {
    const { origin, destination } = this.route.snapshot.queryParams as { origin?: string; destination?: string };
    const isLink = !!origin || !!destination;
    const isKept = !this.beginsAnew && !isLink;
    this.beginsAnew = false;
    const draft = readSession<SearchDraft>(SEARCH_DRAFT);
    removeSession(SEARCH_DRAFT);
    this.searches
      .getPastSearches()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((entries) => {
        this.pastSearches.set(entries);
        if (isKept) return;
        const lastOrigin = destination ? undefined : entries[0]?.search.origin;
        this.initialRequest.set((!isLink && draft) || beginSearch(origin ?? lastOrigin, destination));
      });
    // The link's stations apply only once.
    if (isLink) void this.router.navigate([], { relativeTo: this.route, replaceUrl: true });
  }

  ionViewWillLeave() {
    this.form().closeCalendar();
  }

  protected onSearchSubmit(request: AvailabilityRequest, isPastSearch = false) {
    this.beginsAnew = true;
    this.start.search(request, isPastSearch).pipe(takeUntilDestroyed(this.destroyRef)).subscribe();
  }

  /**
   * In a browser, the login page replaces the app. Members begin anew after a reload, because a draft doesn't say which companions they have
   * picked.
   */
  private keepDraft() {
    const isSignedOut = this.store.authenticatedSubject.value === false;
    if (isSignedOut && !this.beginsAnew) writeSession(SEARCH_DRAFT, this.form().draft());
  }
}
