import { ChangeDetectionStrategy, Component, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { pageVisits } from '../../ui/page/page-visits';
import { BidFlightSelect } from './bid-flight-select';
import { BidFrame } from './bid-frame';

/** The first page of a bid: which flight it shall be instead. */
@Component({
  selector: 'app-bid-flight-select',
  imports: [BidFlightSelect, BidFrame, IonContent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <app-bid-frame headerTitle="Select an Alternate Flight" [canContinue]="!!choice()?.canContinue()" (continued)="choice()?.continue()">
        <!-- Each visit begins anew: the page is kept, and the next bid is for another flight. -->
        @if (isShown()) {
          <shared-bid-flight-select-page [showTitle]="false" />
        }
      </app-bid-frame>
    </ion-content>
  `,
})
export class BidFlightSelectPage {
  protected readonly isShown = pageVisits().isShown;
  protected readonly choice = viewChild(BidFlightSelect);
}
