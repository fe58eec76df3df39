import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { IonContent } from '@ionic/angular/ion-content';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { ownWayBack } from '../../ui/page/own-way-back';
import { pageVisits } from '../../ui/page/page-visits';
import { Sky } from '../../ui/sky/sky';
import { BidSuccess } from './bid-success';
import { OvercapacityService } from './overcapacity-service';

/** The last page of a bid, with a single button to continue. */
@Component({
  selector: 'app-bid-success',
  imports: [BidSuccess, ButtonsPrimary, IonContent, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <div class="page">
        <app-sky><booking-mobile-top-navbar headerTitle="Your Bid Has Been Placed!" /></app-sky>
        <div class="page-column"><shared-bid-success-page [showTitle]="false" /></div>
        <div class="page-bar">
          <button type="button" class="mx-auto block w-full max-w-[640px]" sharedButtonsPrimary (click)="bids.exitBidFlow()">
            {{ bids.successActionText() }}
          </button>
        </div>
      </div>
    </ion-content>
  `,
})
export class BidSuccessPage {
  protected readonly bids = inject(OvercapacityService);

  constructor() {
    ownWayBack(() => this.bids.exitBidFlow());
    // Forgets the bid, so that the back button can't lead to its confirmation again.
    pageVisits()
      .left$.pipe(takeUntilDestroyed())
      .subscribe(() => (this.bids.overcapacityConfig = null));
  }
}
