import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { map } from 'rxjs';
import type { PersonAccount } from '../../core/account/loyalty-documents';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { failureOf } from '../../core/api/failure';
import { isTravelProBooking } from '../../core/model/booking/booking-predicates';
import { StoreService } from '../../core/state/store-service';
import { loadAtOnce } from '../../ui/page/load-each-visit';
import { LoadFailure } from '../../ui/page/load-failure';
import { ProfileCard } from '../../widgets/profile-card/profile-card';
import { FlightCreditsTable } from './flight-credits-table';

type Account = NonNullable<PersonAccount['personsAccount']>;

/** The traveller's flight credits. */
@Component({
  selector: 'booking-mobile-flight-credits, shared-profile-credits',
  imports: [CurrencyPipe, FlightCreditsTable, LoadFailure, ProfileCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-profile-card cardTitle="Flight Credits" isPageTitle useFontPoppins>
      @if (load.value(); as account) {
        <p rightTitle class="text-lg">
          <b class="font-semibold">{{ total() ? (total() | currency: 'USD' : 'symbol' : '1.2-2' : 'en-US') : '$0' }}</b> Flight Credits
        </p>
      }
      <p description>You can redeem Flight Credits by entering the amount in the "Apply Flight Credits" section on the Checkout page.</p>
      @if (load.state() === 'failed') {
        <app-load-failure text="We couldn't load your flight credits." (again)="load.again()" />
      } @else {
        <shared-feature-loyalty-flight-credits-table
          [flightCredits]="load.value()?.collections ?? []"
          [loading]="load.state() === 'loading'"
        />
      }
    </shared-profile-card>
  `,
})
export class FlightCreditsComponent {
  private readonly loyalty = inject(LoyaltyService);
  private readonly store = inject(StoreService);

  protected readonly load = loadAtOnce<Account>(() => this.readCredits());
  protected readonly total = computed(() => Math.max(this.load.value()?.totalAvailable ?? 0, 0));

  private readCredits(): Observable<Account> {
    return this.loyalty.getCreditShells().pipe(
      map((reply) => {
        // With a travel agency's booking in hand, no credits are read and an empty answer is not an error.
        if (!reply && !isTravelProBooking(this.store.snapshot().booking)) throw failureOf({ message: 'The credits could not be read.' });
        return reply?.data?.personsAccount ?? {};
      }),
    );
  }
}
