import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { delivered } from '../../core/account/delivered';
import { UserService } from '../../core/account/user-service';
import { StoreService } from '../../core/state/store-service';
import { loadAtOnce } from '../../ui/page/load-each-visit';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { MessagesCard } from './messages-card';
import { TravelWishesCard } from './travel-wishes-card';

/** The traveller's message settings and travel preferences. */
@Component({
  selector: 'booking-mobile-preferences, shared-profile-preferences',
  imports: [MessagesCard, Skeleton, TravelWishesCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid grid-cols-1 gap-4' },
  template: `
    @if (profile(); as profile) {
      <app-messages-card [profile]="profile" [preferences]="preferences" />
      <app-travel-wishes-card [profile]="profile" />
    } @else {
      <app-skeleton label="Loading your preferences" height="640px" />
    }
  `,
})
export class PreferencesComponent {
  private readonly users = inject(UserService);
  private readonly user = toSignal(inject(StoreService).userNullable$);

  protected readonly profile = computed(() => this.user()?.profile);
  protected readonly preferences = loadAtOnce(() =>
    this.users.getPreferences().pipe(delivered(({ communicationPreferences }) => communicationPreferences?.preferences)),
  );
}
