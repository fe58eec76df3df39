import { ChangeDetectionStrategy, Component, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { pageVisits } from '../../ui/page/page-visits';
import { BidCompensation } from './bid-compensation';
import { BidFrame } from './bid-frame';

/** The second page of a bid, on which guests choose the amount. */
@Component({
  selector: 'app-bid-compensation',
  imports: [BidCompensation, BidFrame, IonContent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <app-bid-frame headerTitle="Select Your Compensation" [canContinue]="!!choice()?.canContinue()" (continued)="choice()?.continue()">
        @if (isShown()) {
          <shared-bid-compensation-page [showTitle]="false" />
        }
      </app-bid-frame>
    </ion-content>
  `,
})
export class BidCompensationPage {
  protected readonly isShown = pageVisits().isShown;
  protected readonly choice = viewChild(BidCompensation);
}
