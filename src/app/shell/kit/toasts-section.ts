/*
 * Shows toasts in two ways and offers the prompt for notifications. The first sample puts toast
 * components straight into the page, where they can be compared; the buttons go through the
 * notification service instead. Data flows one way: a click passes a type or a fixed text to a
 * service, and nothing comes back to this component.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { NotificationService, NotificationType } from '../../platform/notifications/notification-service';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { EnableNotificationAlertService } from '../../widgets/notification-prompt/enable-notification-alert-service';
import { Toast } from '../../widgets/toasts/toast';
import { Sample } from './sample';

@Component({
  selector: 'app-toasts-section',
  imports: [ButtonsSecondary, Sample, Toast],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="Success, information, error">
      <div class="max-w-[455px] space-y-2">
        <shared-toast variant="success" message="Reservation updated." />
        <shared-toast message="Copied ABC123 to Clipboard" />
        <shared-toast
          variant="error"
          message="There was an error updating your reservation. Please try again, or call us about trip ABC123."
        />
        <shared-toast title="Boarding soon" message="Gate B12 closes at 6:50 am." [closeButton]="false" />
      </div>
    </app-sample>
    <app-sample name="On the screen, for as long as each stays">
      <div class="flex flex-wrap gap-3">
        @for (type of types; track type) {
          <button type="button" sharedButtonsSecondary size="lg" (click)="show(type)">{{ type }}</button>
        }
      </div>
    </app-sample>
    <app-sample name="The invitation to allow notifications">
      <button type="button" sharedButtonsSecondary size="lg" (click)="invite()">Invite</button>
    </app-sample>
  `,
})
export class ToastsSection {
  private readonly notifications = inject(NotificationService);
  private readonly prompt = inject(EnableNotificationAlertService);
  /**
   * The template makes one button per value, so a new type gets its button without a change here.
   * This relies on string values, since `Object.values` of a numeric enum would return the names
   * as well.
   */
  protected readonly types = Object.values(NotificationType);

  protected show(type: NotificationType) {
    // The type serves twice, in the text and as the option. The result is not awaited, so the
    // click handler ends at once.
    void this.notifications.showNotification(`This is how "${type}" looks.`, { type });
  }

  protected invite() {
    this.prompt.openNotificationPrompt({
      title: 'Never miss an alert',
      text: 'Turn on notifications to receive timely updates about your chat.',
    });
  }
}
