import { booleanAttribute, ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { TopNavbar } from '../../ui/header/top-navbar';
import { Sky } from '../../ui/sky/sky';
import { OvercapacityService } from './overcapacity-service';

/** The header and the buttons around each page of a bid. */
@Component({
  selector: 'app-bid-frame',
  imports: [ButtonsLoading, ButtonsPrimary, ButtonsSecondary, Sky, TopNavbar],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'page' },
  template: `
    <app-sky><booking-mobile-top-navbar [headerTitle]="headerTitle()" showBackButton [defaultHref]="bids.exitAddress()" /></app-sky>
    <div class="page-column"><ng-content /></div>
    <div class="page-bar">
      <div class="mx-auto flex max-w-[640px] flex-col gap-2 sm:flex-row-reverse">
        <button
          type="button"
          class="flex-1"
          sharedButtonsPrimary
          [disabled]="!canContinue()"
          [sharedButtonsLoading]="isBusy()"
          (click)="continued.emit()"
        >
          {{ actionText() }}
        </button>
        <button type="button" class="flex-1" sharedButtonsSecondary [disabled]="isBusy()" (click)="bids.exitBidFlow()">
          {{ bids.exitBidFlowActionText() }}
        </button>
      </div>
    </div>
  `,
})
export class BidFrame {
  protected readonly bids = inject(OvercapacityService);

  readonly headerTitle = input.required<string>();
  /** The label of the prominent button. */
  readonly actionText = input('Continue');
  readonly canContinue = input(false, { transform: booleanAttribute });
  readonly isBusy = input(false, { transform: booleanAttribute });
  readonly continued = output();
}
