import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import type { LedgerRow } from './ledger-rows';

/** A short text about the airline's card, shown below the points of a trip. */
@Component({
  selector: 'app-card-offer',
  imports: [Hyperlink],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-[0.8125rem] leading-5 text-muted' },
  template: `{{ offer().text }}
    <button type="button" role="link" class="-my-1" sharedHyperlink (click)="opened.emit()">{{ offer().link }}</button>`,
})
export class CardOffer {
  readonly offer = input.required<NonNullable<LedgerRow['offer']>>();
  readonly opened = output();
}
