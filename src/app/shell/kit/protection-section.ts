/*
 * Shows the trip protection cards with a fixed offer in place of the insurance service. The
 * section provides an offer without HTML to its cards, and InsurersPage provides one with HTML,
 * which wins for the card inside it because the nearest provider is used. Each sample has its own
 * form group, so an answer in one leaves the others alone.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { FormControl, FormGroup } from '@angular/forms';
import { of } from 'rxjs';
import { InsuranceSelectionEnum } from '../../core/model/forms/choice-rules';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import { InsuranceCard } from '../../payment/protection/insurance-card';
import { InsuranceCardV2 } from '../../payment/protection/insurance-card-v2';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import { Sample } from './sample';

/**
 * Reaches the card through `offerOf(page)` as the `html` of the quote. The section's own provider
 * calls `offerOf()`, so `html` is undefined there.
 */
const page = `<h3>Protect your trip</h3><p>Get your money back when you have to cancel. <a href="https://insurer.example/">Read more</a></p>`;

/** An offer that doesn't come from a service. */
const offerOf = (html?: string) => ({ optimizationQuote$: of({ html }), totalPremium: signal(undefined), isPurchasingInsurance: false });

/**
 * Builds a new group on each call, because a shared one would carry an answer or a touched state
 * from sample to sample. Without an argument the question counts as unanswered.
 */
const askedFor = (answer = InsuranceSelectionEnum.None) =>
  new FormGroup({
    insuranceSelection: new FormControl(answer, { nonNullable: true, validators: CustomValidators.insuranceSelectionValidator }),
  });

/** The card below the insurer's own page. */
@Component({
  selector: 'app-insurers-page',
  imports: [InsuranceCardV2],
  providers: [{ provide: TcInsuranceService, useValue: offerOf(page) }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<shared-insurance-card-v2 [insuranceForm]="form" [totalPrice]="320.5" [insurancePrice]="20.83" />`,
})
class InsurersPage {
  protected readonly form = askedFor();
}

/** Trip protection, as the payment page offers it. */
@Component({
  selector: 'app-protection-section',
  imports: [InsuranceCard, InsuranceCardV2, InsurersPage, Sample],
  providers: [{ provide: TcInsuranceService, useValue: offerOf() }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sample name="Not answered though Pay was pressed">
      <shared-insurance-card-v2 [insuranceForm]="missing" [totalPrice]="320.5" [insurancePrice]="20.83" />
    </app-sample>
    <app-sample name="Under the insurer's own page">
      <app-insurers-page />
    </app-sample>
    <app-sample name="Older card, with a wallet picked">
      <shared-insurance-card walletName="Apple Pay" [insuranceForm]="chosen" [totalPrice]="320.5" [insurancePrice]="20.83" />
    </app-sample>
    <app-sample name="Paid with a card that can't pay for it">
      <shared-insurance-card-v2 instantCreditErrorState [insuranceForm]="other" [totalPrice]="320.5" [insurancePrice]="20.83" />
    </app-sample>
  `,
})
export class ProtectionSection {
  protected readonly missing = askedFor();
  protected readonly chosen = askedFor(InsuranceSelectionEnum.Yes);
  /**
   * Starts like `missing` but stays untouched, so this sample's error comes from the
   * `instantCreditErrorState` input and not from a pressed Pay button.
   */
  protected readonly other = askedFor();

  constructor() {
    // Stands in for pressing Pay: the group becomes touched while its answer stays None. Without
    // this the first sample would be in the same form state as a page just opened.
    this.missing.markAllAsTouched();
  }
}
