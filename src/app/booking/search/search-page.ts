import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import type { AvailabilityRequest } from '../../core/model/availability-request';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';
import { FlightSearch } from './flight-search';
import type { PastSearchEntry } from './past-searches';
import { SearchService } from './search-service';

/** The first page of the booking tab: the search for flights. */
@Component({
  selector: 'app-booking',
  imports: [FlightSearch, IonContent, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <app-sky heading="Where to next?" text="Truly Qira™ Flights Await">
        <booking-mobile-top-navbar headerTitle="BOOK" />
      </app-sky>
      <div class="page-column page-column-raised">
        <booking-mobile-flight-search [initialRequest]="initialRequest()" [pastSearches]="pastSearches()" />
      </div>
    </ion-content>
  `,
})
export class SearchPage implements ViewWillEnter {
  private readonly searches = inject(SearchService);
  private readonly destroyRef = inject(DestroyRef);

  protected readonly pastSearches = signal<readonly PastSearchEntry[]>([]);
  protected readonly initialRequest = signal<AvailabilityRequest | null>(null);

  ionViewWillEnter() {
    this.searches
      .getPastSearches()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe((entries) => this.pastSearches.set(entries));
  }
}
