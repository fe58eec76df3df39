/*
 * Picks the content entry whose contentState equals the placement state, and derives what the
 * offer displays from it. The flags, texts and amounts are signals on top of the inputs, so a new
 * state, entry list or booking amount takes effect without further calls. While no entry matches,
 * the flags are false, the benefits are empty and the rest equals the booking amount. A click is
 * reported to analytics and then emitted to the parent.
 */
import { CurrencyPipe, DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { GoogleAnalyticsSendService } from '../../core/analytics/google-analytics-send-service';
import type { CobrandPaymentPageContent } from '../../core/cms/cms-content';
import { MarkdownPipe } from '../../core/cms/markdown-pipe';
import { subtractAmounts } from '../../core/model/money/amounts';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { FoldLine } from '../summary/fold-line';
import { openLine } from '../summary/open-lines';
import { CheckoutOffer } from './checkout-offer';
import { CheckoutPlacementState, PrescreenDecisionStatus } from './offer-model';

/** Offers the airline's card in a line. Opened, it shows what the card brings and how much it saves on this trip. */
@Component({
  selector: 'shared-payment-content',
  imports: [ButtonsSecondary, CurrencyPipe, DecimalPipe, FoldLine, MarkdownPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './payment-content.html',
})
export class PaymentContent {
  readonly data = input<readonly CobrandPaymentPageContent[] | null>();
  readonly placementState = input<CheckoutPlacementState | null>();
  /** In dollars. */
  readonly bookingAmount = input(0);
  readonly postInLoading = input(false);

  readonly buttonClick = output<void>();

  private readonly analytics = inject(GoogleAnalyticsSendService);
  private readonly offer = inject(CheckoutOffer);

  protected readonly isOpen = openLine('card offer');
  protected readonly entry = computed(() => this.data()?.find(({ contentState }) => contentState === this.placementState()));
  /**
   * Unlike a computed signal, this one can be overwritten, and it takes the entry's image again
   * when the entry changes.
   */
  protected readonly image = linkedSignal(() => this.entry()?.image?.url);
  protected readonly hasBonus = computed(() => {
    // Both have to be present and not 0. Once the card is approved, the bonus is no longer
    // advertised, whatever the entry contains.
    const { bonusTavroPoints, statementCredit } = this.entry() ?? {};
    return !!bonusTavroPoints && !!statementCredit && this.placementState() !== CheckoutPlacementState.APPROVED;
  });
  /** What is left to pay after the credit. Below 0, the credit is larger than the price of the trip. */
  protected readonly rest = computed(() => subtractAmounts(this.bookingAmount(), this.entry()?.statementCredit ?? 0));
  /**
   * A block without a text is dropped even if it has a header, so the length tells hasDetails
   * whether there is a benefit to show.
   */
  protected readonly benefits = computed(() => {
    const { iconsAndBenefits1stHeader, iconsAndBenefits1st, iconsAndBenefits2ndHeader, iconsAndBenefits2nd } = this.entry() ?? {};
    return [
      { header: iconsAndBenefits1stHeader, text: iconsAndBenefits1st },
      { header: iconsAndBenefits2ndHeader, text: iconsAndBenefits2nd },
    ].filter(({ text }) => text);
  });
  /** The editors' link is only used if it is safe. */
  protected readonly termsUrl = computed(() => {
    const url = this.entry()?.termsApplyUrl;
    return url?.startsWith('https://') ? url : null;
  });
  /**
   * The booking amount is 0 until the parent sets it, so no sum is shown for a price that isn't
   * known yet.
   */
  protected readonly hasSum = computed(() => {
    const { inputPriceLabel, statementCredit } = this.entry() ?? {};
    return !!inputPriceLabel && !!statementCredit && this.bookingAmount() > 0;
  });
  protected readonly hasTerms = computed(() => {
    const { termsApplyText, finePrint } = this.entry() ?? {};
    return !!(termsApplyText && this.termsUrl()) || !!finePrint;
  });
  protected readonly hasDetails = computed(
    () => !!this.benefits().length || !!this.entry()?.standaloneSubtext || this.hasSum() || this.hasTerms(),
  );

  protected apply() {
    const isPrescreened = this.offer.values.prescreenDecision === (PrescreenDecisionStatus.APPROVED as string);
    // Sent before the parent hears of the click, so the report doesn't depend on what the parent
    // does next. An entry without an offer id is reported with an empty one.
    this.analytics.sendBarclaysApplicationEvent('INSTANT_CREDIT', isPrescreened ? 'TRUE' : 'FALSE', this.entry()?.offerId ?? '', 'STARTED');
    this.buttonClick.emit();
  }
}
