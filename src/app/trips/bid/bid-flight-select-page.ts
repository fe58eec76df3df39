import { ChangeDetectionStrategy, Component, input, viewChild } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { pageVisits } from '../../ui/page/page-visits';
import { BidFlightSelect } from './bid-flight-select';
import { BidFrame } from './bid-frame';

/** The first page of a bid, on which guests choose another flight. */
@Component({
  selector: 'app-bid-flight-select',
  imports: [BidFlightSelect, BidFrame, IonContent],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <ion-content>
      <app-bid-frame headerTitle="Select an Alternate Flight" [canContinue]="!!choice()?.canContinue()" (continued)="choice()?.continue()">
        <!-- Created again for each visit and each flight, because the outlet keeps the page alive and a link may start another bid. -->
        @if (isShown()) {
          @for (flight of [journeyKey()]; track flight) {
            <shared-bid-flight-select-page [showTitle]="false" />
          }
        }
      </app-bid-frame>
    </ion-content>
  `,
})
export class BidFlightSelectPage {
  readonly journeyKey = input<string>();

  protected readonly isShown = pageVisits().isShown;
  protected readonly choice = viewChild(BidFlightSelect);
}
