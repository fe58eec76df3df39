/*
 * Shows the current card on a button that opens a list of accepted cards, with the entry for a new
 * card at the end. A choice closes the list and is emitted, but the displayed card changes only
 * when the page passes it back through selectedPayment. The expanded signal is the only state kept
 * here. Besides a choice, the list closes on a second press of the button, a click elsewhere,
 * Escape, the back action or a change of disabled.
 */
import { ChangeDetectionStrategy, Component, computed, ElementRef, inject, input, linkedSignal, output } from '@angular/core';
import type { StoredPayment } from '../../core/model/account';
import { CardType } from '../../core/model/forms/card-types';
import { Chevron } from '../../ui/icons/chevron';
import { closeOnBack } from '../../ui/modal/close-on-back';
import { CardApprovalNote } from './card-approval-note';
import { StoredPaymentOption } from './stored-payment-option';

/**
 * The select for stored cards in the older card forms. Its list is inside the form, so that a dialog around it notices every press. The
 * page keeps the choice, which it gets from `selectedPaymentChange`.
 */
@Component({
  selector: 'shared-stored-payment-select',
  imports: [CardApprovalNote, Chevron, StoredPaymentOption],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'relative block',
    '(document:click)': 'closeFromOutside($event)',
    '(keydown.escape)': 'expanded() && close($event)',
  },
  template: `
    <div class="relative">
      <button
        class="flex min-h-13 w-full items-center gap-2 rounded-xl border border-field bg-white px-3.5 py-2 disabled:bg-gray-100"
        type="button"
        data-ga="payment-info"
        [attr.aria-expanded]="expanded()"
        [disabled]="disabled()"
        (click)="expanded.set(!expanded())"
      >
        <shared-stored-payment-option class="min-w-0 flex-1" [storedPayment]="selectedPayment()" />
        <shared-chevron class="size-5" [class.text-gray-400]="disabled()" [direction]="expanded() ? 'up' : 'down'" />
      </button>
      @if (expanded()) {
        <ul class="covers-page absolute inset-x-0 top-full z-10 mt-1 rounded-xl border border-field bg-white py-1 shadow-card">
          @for (card of options(); track card?.storedPaymentKey) {
            <li>
              <button
                class="block w-full px-3.5 py-2.5 hover:bg-tint"
                type="button"
                data-ga="payment-info"
                [attr.aria-current]="card === selectedPayment() || null"
                (click)="selectPayment(card)"
              >
                <shared-stored-payment-option [showSelectedIcon]="card === selectedPayment()" [storedPayment]="card" />
              </button>
            </li>
          }
        </ul>
      }
    </div>
    @if (showCardApprovalMessage() && selectedPayment()?.paymentMethodCode === ownCard) {
      <app-card-approval-note class="mt-2" />
    }
  `,
})
export class StoredPaymentSelect {
  /**
   * The selected row is found by identity, not by key, so selectedPayment has to be one of these
   * very objects for its row to get the check mark.
   */
  readonly storedPayments = input<readonly StoredPayment[]>([]);
  /** Null while a new card is typed. */
  readonly selectedPayment = input<StoredPayment | null>(null);
  /**
   * Null accepts every card.
   */
  readonly acceptedPaymentOptions = input<readonly CardType[] | null>(null);
  readonly disabled = input(false);
  readonly showCardApprovalMessage = input(false);

  /**
   * Emits on every choice, even if the card is already the selected one. Null stands for a new
   * card.
   */
  readonly selectedPaymentChange = output<StoredPayment | null>();

  /**
   * Marks the border between inside and outside for closeFromOutside.
   */
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /**
   * Typed as a plain string, so that the template can compare it with the payment method code.
   */
  protected readonly ownCard: string = CardType.Barclays;
  /**
   * Goes back to false whenever disabled changes, so the list can't stay open under a disabled
   * button or reappear once it is enabled again.
   */
  protected readonly expanded = linkedSignal({ source: this.disabled, computation: () => false });
  /** Null, the entry for a new card, comes last. */
  protected readonly options = computed(() => {
    // Widened to strings, because the code of a stored card is a plain string and includes would
    // refuse it on a list of CardType.
    const accepted: readonly string[] | null = this.acceptedPaymentOptions();
    const cards = this.storedPayments().filter(({ paymentMethodCode }) => !accepted || accepted.includes(paymentMethodCode ?? ''));
    return [...cards, null];
  });

  constructor() {
    // Hands over the signal, so that the back action can follow whether the list is open and close
    // it.
    closeOnBack(this.expanded, () => this.expanded.set(false));
  }

  /**
   * The list is already closed when the page hears of the choice.
   */
  protected selectPayment(card: StoredPayment | null) {
    this.expanded.set(false);
    this.selectedPaymentChange.emit(card);
  }

  /**
   * Hears every click that reaches the document, including those on this component. Clicks inside
   * are ignored, as the button and the options deal with them; otherwise the press that opens the
   * list would close it again at once.
   */
  protected closeFromOutside({ target }: Event) {
    if (!this.element.contains(target as Node)) this.expanded.set(false);
  }

  /** Closes only the list, not the dialog around it. */
  protected close(event: Event) {
    // Runs only while the list is open. With a closed list, Escape passes through untouched, so a
    // surrounding dialog can react to it.
    event.preventDefault();
    event.stopPropagation();
    this.expanded.set(false);
  }
}
