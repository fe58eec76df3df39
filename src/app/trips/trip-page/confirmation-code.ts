import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { ClipboardService } from '../../platform/device/clipboard-service';
import { NotificationType } from '../../platform/notifications/notification-service';
import { Copy } from '../../ui/icons/copy';

/** The trip's confirmation code at an airline or a hotel, with a button that copies it. */
@Component({
  selector: 'app-confirmation-code',
  imports: [Copy],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-1 flex-wrap items-center justify-between gap-x-3' },
  template: `
    <span class="text-sm text-muted">{{ label() }}</span>
    <span class="flex items-center">
      <strong class="font-heading text-lg font-semibold tracking-wide text-ink-navy max-[22.4375rem]:text-base">{{ code() }}</strong>
      <button
        type="button"
        class="-me-3 flex size-11 items-center justify-center text-primary"
        [attr.aria-label]="copyLabel()"
        (click)="copyToClipboard()"
      >
        <shared-copy />
      </button>
    </span>
  `,
})
export class ConfirmationCode {
  private readonly clipboard = inject(ClipboardService);
  private readonly analytics = inject(AnalyticsService, { optional: true });

  readonly label = input.required<string>();
  readonly code = input.required<string>();
  readonly copyLabel = input.required<string>();
  readonly copied = input.required<string>();
  /** The label for analytics. Without one, the press isn't tracked. */
  readonly trackLabel = input('');

  protected copyToClipboard() {
    if (this.trackLabel()) this.analytics?.sendClickEvent(this.trackLabel(), 'click');
    this.clipboard.copy(this.code(), this.copied(), NotificationType.Success);
  }
}
