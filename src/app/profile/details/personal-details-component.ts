import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, ElementRef, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { delivered } from '../../core/account/delivered';
import { UserService } from '../../core/account/user-service';
import { StoreService } from '../../core/state/store-service';
import { loadAtOnce } from '../../ui/page/load-each-visit';
import { savesOneByOne } from '../../ui/saving';
import { Skeleton } from '../../ui/skeleton/skeleton';
import { ContactCard } from './contact-card';
import { LegalDetailsCard } from './legal-details-card';
import { PasswordCard } from './password-card';
import { TravelerNumberCard } from './traveler-number-card';

/** The traveller's personal data, on cards that are saved separately. */
@Component({
  selector: 'booking-mobile-personal-details, shared-profile-personal-details',
  imports: [ContactCard, LegalDetailsCard, PasswordCard, Skeleton, TravelerNumberCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid grid-cols-1 gap-4' },
  template: `
    @if (profile(); as profile) {
      <app-legal-details-card [profile]="profile" [saving]="saving" />
      <app-contact-card id="Contact-Information" [profile]="profile" [preferences]="preferences" [saving]="saving" />
      <app-traveler-number-card [profile]="profile" [saving]="saving" />
    } @else {
      <app-skeleton label="Loading your details" height="640px" />
    }
    <app-password-card />
  `,
})
export class PersonalDetailsComponent {
  private readonly users = inject(UserService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly user = toSignal(inject(StoreService).userNullable$);
  private readonly fragment = toSignal(inject(ActivatedRoute).fragment);

  protected readonly profile = computed(() => this.user()?.profile);
  protected readonly preferences = loadAtOnce(() =>
    this.users.getPreferences().pipe(delivered(({ communicationPreferences }) => communicationPreferences?.preferences)),
  );
  /** Shared by the cards: they are parts of one record, and the answer to a save overwrites the whole record. */
  protected readonly saving = savesOneByOne();

  constructor() {
    // The card named in the address may only appear once the traveller's details have loaded.
    let isThere = false;
    afterRenderEffect(() => {
      const fragment = this.fragment();
      if (isThere || !fragment || !this.profile()) return;
      const card = this.host.querySelector(`#${CSS.escape(fragment)}`);
      isThere = !!card;
      card?.scrollIntoView({ behavior: 'smooth', block: 'start' });
    });
  }
}
