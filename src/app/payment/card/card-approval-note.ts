import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Shown to a traveller who has just been granted the airline's own card. The content, if any, comes first. */
@Component({
  selector: 'app-card-approval-note',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-sm text-muted' },
  template: `
    <ng-content />
    Your Tavro Easy<sup>®</sup> Visa Card has been saved and is ready to use on this purchase. It is now your default form of payment.
  `,
})
export class CardApprovalNote {}
