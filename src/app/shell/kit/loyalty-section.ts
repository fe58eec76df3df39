import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ReminderData } from '../../loyalty/select-benefits/select-benefits-reminder-modal';
import { SelectBenefitsReminderModal } from '../../loyalty/select-benefits/select-benefits-reminder-modal';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { DialogService } from '../../ui/modal/dialog-service';
import { Sample } from './sample';

/** Reminders that members see outside their own pages. */
@Component({
  selector: 'app-loyalty-section',
  imports: [ButtonsSecondary, Sample],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="Reminder of benefits to choose">
      <button type="button" sharedButtonsSecondary size="lg" (click)="remind()">Reminder</button>
    </app-sample>
  `,
})
export class LoyaltySection {
  private readonly dialogs = inject(DialogService);

  protected remind() {
    this.dialogs.open<unknown, ReminderData>(SelectBenefitsReminderModal, {
      title: 'kitReminder',
      data: { count: 3, isMobileApp: true, firstName: 'Gigi' },
    });
  }
}
