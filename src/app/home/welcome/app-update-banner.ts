/*
 * Keeps a folded strip in the page and unfolds it once the update service reports an update. The
 * strip is not created on demand, because the max-height transition needs an element that is
 * already there. While folded it is inert, so its button can't be pressed or focused.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { NgIcon } from '@ng-icons/core';
import { heroArrowRightMini } from '@ng-icons/heroicons/mini';
import { AppUpdateService } from '../../core/app-links/app-update-service';

/** Appears at the top of the home page when the app is too old, and links to the app store. */
@Component({
  selector: 'booking-mobile-app-update-banner',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block bg-status text-white' },
  template: `
    <div class="folded" [class.open]="update()" [inert]="!update()">
      <button type="button" class="flex min-h-11 w-full items-center justify-between gap-3 px-4 py-2 text-start" (click)="updateClick()">
        <span class="font-heading text-sm font-semibold">{{ update()?.data?.title }}</span>
        <ng-icon class="flex-none" size="20px" [svg]="arrow" />
      </button>
    </div>
  `,
  styles: `
    .folded {
      max-height: 0;
      overflow: hidden;
      visibility: hidden;
      transition:
        max-height 0.35s ease-in-out,
        visibility 0.35s;
    }

    .open {
      max-height: 150px;
      visibility: visible;
    }
  `,
})
export class AppUpdateBanner {
  /**
   * Source of both the update shown and the way to the store entry.
   */
  private readonly updates = inject(AppUpdateService);

  /** Once there is an update, the banner stays. */
  protected readonly update = toSignal(this.updates.updateAvailable$);
  protected readonly arrow = heroArrowRightMini;

  /**
   * Falls back to an empty address when there is no update or it has no url.
   */
  protected updateClick() {
    this.updates.openAppStoreEntry(this.update()?.url ?? '');
  }
}
