import { ChangeDetectionStrategy, Component, inject, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { pageVisits } from '../../ui/page/page-visits';
import { pageWrites } from '../../ui/page/page-writes';
import { BidConfirm } from './bid-confirm';
import { BidFrame } from './bid-frame';
import { OvercapacityService } from './overcapacity-service';

/** The third page of a bid, which submits it. */
@Component({
  selector: 'app-bid-confirm',
  imports: [BidConfirm, BidFrame, IonContent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <app-bid-frame
        headerTitle="Confirm Your Bid"
        actionText="Place Bid"
        [canContinue]="!!terms()?.canContinue()"
        [isBusy]="writes.isBusy()"
        (continued)="confirmBid()"
      >
        @if (isShown()) {
          <shared-bid-confirm-page [showTitle]="false" />
        }
      </app-bid-frame>
    </ion-content>
  `,
})
export class BidConfirmPage {
  private readonly bids = inject(OvercapacityService);
  protected readonly isShown = pageVisits().isShown;
  protected readonly writes = pageWrites();
  protected readonly terms = viewChild(BidConfirm);

  protected confirmBid() {
    this.writes.run(this.bids.confirmBid(), {
      done: () => this.bids.showSuccess(),
      failed: null,
      afterFailure: (failure) => this.bids.tellNotSaved(failure),
    });
  }
}
