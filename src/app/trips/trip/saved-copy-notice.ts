import { Location } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { Router } from '@angular/router';
import { getOnlineRoute } from '../../core/navigation/offline-routes';
import { ConnectivityState, NetworkService } from '../../platform/network/network-service';
import { ButtonsTextLink } from '../../ui/buttons/buttons-text-link';
import { Callout } from '../../widgets/callout/callout';

/** Says that the page shows what was saved on the device. While the airline can be reached, leads to the current page. */
@Component({
  selector: 'app-saved-copy-notice',
  imports: [ButtonsTextLink, Callout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-callout>
      Saved on this device. The airline may have changed {{ subject() }} since then.
      @if (canTryAgain()) {
        <button type="button" class="-mt-2 -mb-3 min-h-11 self-start" sharedButtonsTextLink size="medium" (click)="tryAgain()">
          Try Again
        </button>
      }
    </shared-callout>
  `,
})
export class SavedCopyNotice {
  private readonly network = inject(NetworkService);
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  readonly subject = input<'this trip' | 'these trips'>('this trip');
  /** Whether the current page is already being loaded, and shows the copy until then. */
  readonly isLoading = input(false);

  protected readonly canTryAgain = computed(() => !this.isLoading() && this.network.connectivityState() === ConnectivityState.Connected);

  protected tryAgain() {
    const url = getOnlineRoute(this.router.url, this.location);
    if (url) void this.router.navigateByUrl(url, { replaceUrl: true });
  }
}
