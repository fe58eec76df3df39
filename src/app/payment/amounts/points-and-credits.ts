import type { ElementRef, TemplateRef } from '@angular/core';
import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, inject, input, model, output, viewChild } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FeatureFlag } from '../../core/model/feature-flag';
import { PaymentType } from '../../core/model/payment/payment-type';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { ButtonsLoading } from '../../ui/buttons/buttons-loading';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { FormFieldHint } from '../../ui/form-field/form-field-hint';
import { TextInput } from '../../ui/form-field/text-input';
import { TooltipV2 } from '../../ui/tooltip/tooltip-v2';
import { InternationalConsentService } from '../consent/international-consent-service';
import { readDollars, readPoints } from '../purchase/amount-entry';
import { PaymentService } from '../purchase/payment-service';
import { InfoButton } from '../trip-total/info-button';
import { creditsNote, pointsNote } from './limit-notes';

type Field = ElementRef<HTMLInputElement>;

/**
 * Lets the traveller pay a part with TavroPoints and flight credits. The page applies the typed amounts at once. When the traveller leaves
 * a field, this corrects its amount.
 */
@Component({
  selector: 'app-points-and-credits',
  imports: [ButtonsLoading, ButtonsSecondary, FieldLabel, FormField, FormFieldHint, InfoButton, TextInput, TooltipV2],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './points-and-credits.html',
})
export class PointsAndCredits {
  protected readonly payment = inject(PaymentService);
  private readonly store = inject(StoreService);
  private readonly consent = inject(InternationalConsentService);

  /** The traveller is also buying a hotel room. */
  readonly withHotel = input(false);
  /** The fares are already priced in points. */
  readonly hasFarePoints = input(false);
  readonly tavroPointsApplicationTooltip = input<TemplateRef<unknown> | null>();
  readonly upliftPayment = model(false);

  readonly applyPointsInput = output<string>();
  readonly applyCreditsInput = output<string>();

  private readonly tavroPointsInput = viewChild<Field>('tavroPointsInput');
  private readonly flightCreditsInput = viewChild<Field>('flightCreditsInput');

  protected readonly displayBundlesAsPoints = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.BundlePoints);
  protected readonly loyaltyPoints = toSignal(this.store.loyaltyPoints$, { initialValue: -1 });
  protected readonly creditShell = toSignal(this.store.creditShell$, { initialValue: -1 });

  private readonly paidOtherwise = computed(() => ({ hotel: this.withHotel(), insurance: this.payment.isPurchasingInsurance() }));
  protected readonly pointsSubtext = computed(() => pointsNote(this.payment.maxPoints(), this.paidOtherwise()));
  protected readonly flightCreditsSubText = computed(() => creditsNote(this.payment.maxCredits(), this.paidOtherwise()));

  constructor() {
    // Shows what is actually applied, because a change to the booking may have taken back points or credits.
    afterRenderEffect(() => showApplied(this.tavroPointsInput(), this.payment.appliedPoints(), readPoints, String));
    afterRenderEffect(() => showApplied(this.flightCreditsInput(), this.payment.appliedFlightCredits(), readDollars, withCents));
  }

  protected onBlurValidatePoints() {
    const field = this.tavroPointsInput()?.nativeElement;
    if (!field?.value) return;
    const typed = readPoints(field.value);
    if (typed === null) return this.clearAppliedTavroPoints();
    const points = Math.min(typed, this.payment.maxPoints());
    field.value = String(points);
    this.payment.updatePointsAndTotal(points);
  }

  protected onBlurValidateFlightCredits() {
    const field = this.flightCreditsInput()?.nativeElement;
    if (!field?.value) return;
    const typed = readDollars(field.value);
    if (typed === null) return this.clearAppliedCredits();
    const credits = Math.min(typed, this.payment.maxCredits());
    field.value = withCents(credits);
    this.payment.updateFlightCreditsAndTotal(credits);
  }

  private clearAppliedTavroPoints() {
    this.upliftPayment.set(false);
    this.tavroPointsInput()!.nativeElement.value = '';
    this.payment.updatePointsAndTotal(0);
    this.consent.paymentMethod.set(PaymentType.CreditCard);
    this.consent.tavroPointsCountry.set('US');
  }

  private clearAppliedCredits() {
    this.upliftPayment.set(false);
    this.flightCreditsInput()!.nativeElement.value = '';
    this.payment.updateFlightCreditsAndTotal(0);
  }
}

const withCents = (dollars: number) => dollars.toFixed(2);

/** Doesn't touch a field in which the traveller is typing, or one that already has the right value. */
function showApplied(field: Field | undefined, applied: number, read: (text: string) => number | null, write: (amount: number) => string) {
  const element = field?.nativeElement;
  if (!element || element === document.activeElement || (read(element.value) ?? 0) === applied) return;
  element.value = applied ? write(applied) : '';
}
