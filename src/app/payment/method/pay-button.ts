import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsPrimary } from '../../ui/buttons/buttons-primary';
import { PromoEntry } from '../page/promo-entry';
import { isBusyPhase, PaymentSubmission } from '../submission/payment-submission';
import type { PayingForm } from './own-pay-button';
import { OwnPayButton } from './own-pay-button';

/** What the pay button needs of the form that it pays with. */
interface SubmittedForm extends PayingForm {
  /** The chosen payment method has a button of its own. */
  hasOwnButton(): boolean;
  label(): string;
  /** The id of the button. */
  payId(): string;
  /** The id of the HTML element in which Enter presses the button, if there is one. */
  readonly formId?: string;
  onSubmit(): void;
}

/** Pays with a form that is elsewhere on the page, by the button that suits the chosen payment method. */
@Component({
  selector: 'app-pay-button',
  imports: [ButtonsLoading, ButtonsPrimary, OwnPayButton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (form().hasOwnButton()) {
      <app-own-pay-button [form]="form()" />
    } @else {
      <!-- A press must not take the focus: the field that loses it may show a message and move the page. -->
      <button
        sharedButtonsPrimary
        type="submit"
        class="w-full min-w-0!"
        [id]="form().payId()"
        [attr.form]="form().formId"
        [disabled]="phase() === 'unknown'"
        [sharedButtonsLoading]="isBusy()"
        (mousedown)="$event.preventDefault()"
        (click)="form().onSubmit()"
      >
        {{ form().label() }}
      </button>
    }
  `,
})
export class PayButton {
  readonly form = input.required<SubmittedForm>();

  protected readonly phase = inject(PaymentSubmission).phase;
  private readonly promo = inject(PromoEntry);
  /** Also true while a promo code is being applied, because the traveller would otherwise pay without the discount. */
  protected readonly isBusy = computed(() => isBusyPhase(this.phase()) || this.promo.isFetching());
}
