import { NgTemplateOutlet } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { SharedLinks } from '../../core/config/shared-links';
import { termsAddress } from './open-payment-terms-link';

/** The terms that the traveller accepts by pressing the pay button. Its text continues that of its container. */
@Component({
  selector: 'shared-payment-terms-acknowledgment',
  imports: [NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  template: `
    <ng-content />
    By clicking {{ buttonLabel() }}, you
    @if (isAnythingDue()) {
      confirm the total amount due will be collected in full and
    }
    acknowledge that you have read and agree to
    <ng-container *ngTemplateOutlet="link; context: { text: 'Contract of Carriage', to: links.ContractOfCarriageLink }" />,
    <ng-container *ngTemplateOutlet="link; context: { text: 'Terms of Use', to: links.TermsOfUseLink }" />,
    <ng-container *ngTemplateOutlet="link; context: { text: 'Privacy Notice', to: links.PrivacyPolicyLink }" />,
    @if (!isNewBooking()) {
      <ng-container *ngTemplateOutlet="link; context: { text: 'Group Bookings T&Cs (if applicable),', to: links.GroupBookingTermsLink }" />
    }
    and <ng-container *ngTemplateOutlet="link; context: fareRules" />. Except as required by applicable law or as otherwise noted in the
    <ng-container *ngTemplateOutlet="link; context: fareRules" />, all fares are non-refundable.

    <ng-template #link let-text="text" let-to="to">
      <a
        class="whitespace-nowrap text-primary-dark underline underline-offset-2"
        target="_blank"
        rel="noopener"
        [href]="addressOf(to)"
        (click)="onLinkClick($event, to)"
        >{{ text }}</a
      >
    </ng-template>
  `,
})
export class PaymentTermsAcknowledgment {
  /** The button's label. */
  readonly buttonLabel = input.required<string>();
  readonly isNewBooking = input(true, { transform: booleanAttribute });
  readonly isAnythingDue = input(true, { transform: booleanAttribute });
  /** Only emits which link was pressed, without opening it. */
  readonly handleLinksExternally = input(false, { transform: booleanAttribute });

  readonly linkSelected = output<string>();

  protected readonly links = SharedLinks;
  protected readonly addressOf = termsAddress;
  protected readonly fareRules = { text: 'Fare Rules', to: SharedLinks.FareRulesLink };

  protected onLinkClick(event: Event, link: string) {
    if (!this.handleLinksExternally()) return;
    event.preventDefault();
    this.linkSelected.emit(link);
  }
}
