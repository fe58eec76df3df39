import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { timer } from 'rxjs';
import { FullPageLoaderService } from '../../platform/loading/full-page-loader-service';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { DialogService } from '../../ui/modal/dialog-service';
import type { LeavingPageData } from '../guards/leaving-page-modal';
import { LeavingPageModal } from '../guards/leaving-page-modal';
import { LoginLoading } from '../loading/login-loading';
import { ExpiryNotices } from '../start-up/expiry-notices';
import { Sample } from './sample';

/** Questions and notices that can appear on any page. */
@Component({
  selector: 'app-frame-section',
  imports: [ButtonsSecondary, LoginLoading, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="Leaving with a booking in hand">
      <button type="button" sharedButtonsSecondary size="lg" (click)="leave(false)">Leave a Booking</button>
    </app-sample>
    <app-sample name="Leaving the payment">
      <button type="button" sharedButtonsSecondary size="lg" (click)="leave(true)">Leave the Payment</button>
    </app-sample>
    <app-sample name="At the end of a session with a booking">
      <button type="button" sharedButtonsSecondary size="lg" (click)="notices.showDidExpireAlert()">End the Session</button>
    </app-sample>
    <app-sample name="Something loads that no page can do without, for three seconds">
      <button type="button" sharedButtonsSecondary size="lg" (click)="load()">Load a Page</button>
    </app-sample>
    <app-sample name="A login is being completed">
      <div class="relative h-80 overflow-hidden contain-layout"><shared-login-loading /></div>
    </app-sample>
  `,
})
export class FrameSection {
  private readonly dialogs = inject(DialogService);
  private readonly loader = inject(FullPageLoaderService);
  protected readonly notices = inject(ExpiryNotices);

  protected leave(onPayment: boolean) {
    const data: LeavingPageData = { onPayment, clearBooking: () => timer(2000) };
    this.dialogs.open(LeavingPageModal, { title: 'leavingPageModal', disableClose: true, data });
  }

  protected load() {
    this.loader.loadingText = 'Loading your flights';
    this.loader.loading = true;
    setTimeout(() => (this.loader.loading = false), 3000);
  }
}
