/*
 * Chooses between two cards by whether the store holds a user. For a member, the name and number
 * come from that user, while the balance is left to the nested points component, which reads the
 * store itself and has its own waiting state. The number doubles as a copy button, and the points
 * row as a whole is a link to the points page.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { RouterLink } from '@angular/router';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { firstNameOf } from '../../core/model/first-name';
import { MobileProfileRoutes } from '../../core/navigation/routes';
import { StoreService } from '../../core/state/store-service';
import { ClipboardService } from '../../platform/device/clipboard-service';
import { Chevron } from '../../ui/icons/chevron';
import { Copy } from '../../ui/icons/copy';
import { PointsBalance } from './points-balance';

/** Tells a guest what an account is good for, and greets a member with account number and points. */
@Component({
  selector: 'app-welcome-aboard',
  imports: [Chevron, Copy, PointsBalance, RouterLink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  template: `
    @if (user(); as member) {
      <div class="flex items-end justify-between gap-3">
        <h2 class="min-w-0 text-lg leading-6">
          <span class="block font-sans text-sm font-normal text-muted">Welcome to Tavro Airways</span>
          {{ firstName() }} {{ member.profile.lastName }}!
        </h2>
        @if (member.customerProgramNumber; as number) {
          <button
            type="button"
            class="-my-2.5 flex min-h-11 flex-none items-center gap-1 text-sm font-semibold text-primary-dark"
            [attr.aria-label]="'Copy member number ' + number"
            (click)="clipboard.copy(number)"
          >
            #{{ number }} <shared-copy />
          </button>
        }
      </div>
      <a class="-mb-2 mt-3 flex min-h-12 items-center justify-between gap-3 border-t border-line pt-1" [routerLink]="pointsPage">
        {{ pointsName }} available
        <span class="flex items-center gap-1 font-heading font-semibold text-ink-navy">
          <app-points-balance /><shared-chevron class="size-4 text-primary" />
        </span>
      </a>
    } @else {
      <h2 class="text-2xl leading-8">Welcome to<br />Tavro Airways!</h2>
      <p class="mt-2 text-muted">
        Sign up for an account or log in to your existing profile to experience the easiest way to book, manage and check in for your
        flights.
      </p>
    }
  `,
})
export class WelcomeAboard {
  /**
   * Called straight from the template, with the number as it stands in the user and without the #
   * shown before it.
   */
  protected readonly clipboard = inject(ClipboardService);

  /**
   * Undefined until the store emits, and the template treats that like a guest. When a user
   * arrives or goes, the card switches by itself.
   */
  protected readonly user = toSignal(inject(StoreService).userNullable$);
  /**
   * Recomputed when the user changes. Without a user it passes undefined on, so the helper has to
   * accept that.
   */
  protected readonly firstName = computed(() => firstNameOf(this.user()?.profile));
  protected readonly pointsName = LOYALTY_REWARD_NAME;
  /**
   * Bound to routerLink, so the row navigates inside the app without a page load.
   */
  protected readonly pointsPage = MobileProfileRoutes.TavroPoints;
}
