import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { BrowserService } from '../../platform/browser/browser-service';
import { openPaymentTermsLink } from './open-payment-terms-link';
import { PaymentTermsAcknowledgment } from './payment-terms-acknowledgment';

/** The terms below the pay button. */
@Component({
  selector: 'booking-mobile-payment-terms-and-conditions',
  imports: [PaymentTermsAcknowledgment],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block text-xs leading-[1.125rem] text-muted' },
  template: `
    <p>
      <shared-payment-terms-acknowledgment
        handleLinksExternally
        [buttonLabel]="buttonLabel()"
        [isNewBooking]="isNewBooking()"
        [isAnythingDue]="isAnythingDue()"
        (linkSelected)="openLink($event)"
      />
    </p>
    @if (paymentProcessingCountry(); as country) {
      <p class="mt-1">The lodging payment will be processed in {{ country }}.</p>
    }
  `,
})
export class PaymentTermsAndConditions {
  private readonly browser = inject(BrowserService);

  readonly submitButtonText = input<string>();
  readonly upliftPayment = input(false, { transform: booleanAttribute });
  /** The country in which the payment for a hotel is processed, if one is bought. */
  readonly paymentProcessingCountry = input<string>();
  readonly isNewBooking = input(true, { transform: booleanAttribute });
  readonly isAnythingDue = input(true, { transform: booleanAttribute });

  protected readonly buttonLabel = computed(() => (this.upliftPayment() ? 'Complete Booking' : (this.submitButtonText() ?? '')));

  protected openLink(link: string) {
    openPaymentTermsLink(this.browser, link);
  }
}
