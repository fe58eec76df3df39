import type { TemplateRef } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, effect, ElementRef, inject, input } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import { PromoCodeBanner } from '../../booking/search/promo-code/promo-code-banner';
import { PromoCodeService } from '../../core/booking/promo-code-service';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import { LOYALTY_REWARD_NAME } from '../../core/config/shared-texts';
import { FeatureFlag } from '../../core/model/feature-flag';
import { inDollars, wholePoints } from '../../core/model/money/whole-prices';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { leadToMistake } from '../../ui/form-field/lead-to-mistake';
import { TagIcon } from '../../ui/icons/tag-icon';
import { PaymentPromoCodeCard } from '../amounts/payment-promo-code-card';
import { PointsAndCredits } from '../amounts/points-and-credits';
import { readDollars, readPoints } from '../purchase/amount-entry';
import { PaymentService } from '../purchase/payment-service';
import { isPointsBooking } from '../purchase/reward-limits';
import { FoldLine } from '../summary/fold-line';
import { openLine } from '../summary/open-lines';
import { ChangedTotal } from './changed-total';
import { PromoEntry } from './promo-entry';

/** Takes a promo code, points and flight credits. Folded until the traveller asks for it. */
@Component({
  selector: 'app-discounts',
  imports: [ChangedTotal, FoldLine, PaymentPromoCodeCard, PointsAndCredits, PromoCodeBanner, TagIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (heading()) {
      <app-fold-line [heading]="heading()" [note]="note()" [(expanded)]="isOpen">
        <shared-tag-icon class="text-primary" icon />
        <div class="flex flex-col gap-3 pt-1 pb-3">
          @if (takesCode()) {
            @if (promotion()?.promoCode !== appliedCode()) {
              <booking-mobile-shared-ui-promo-code-banner
                class="overflow-hidden rounded-xl empty:hidden"
                [promoCodeBannerData]="promotion()"
              />
            }
            <booking-mobile-payment-promo-code-card
              [promoError]="!!promo.errorMessage()"
              [promoErrorMessage]="promo.errorMessage() ?? ''"
              [fetchingPromo]="promo.isFetching()"
              [hasPromoDiscount]="hasPromoDiscount()"
              [(typed)]="promo.typed"
              (inputFocused)="promo.errorMessage.set(null)"
              (submitPromo)="promo.submitPromo($event)"
            />
            <app-changed-total [change]="promo.changedTotal()" (formerWanted)="promo.submitPromo($event)" />
          }
          @if (takesPoints()) {
            <app-points-and-credits
              [hasFarePoints]="payment.farePointsInServiceChargesNewBooking()"
              [withHotel]="!!payment.hotel()"
              [tavroPointsApplicationTooltip]="aboutPoints()"
              (applyPointsInput)="payment.updatePointsAndTotal(readPoints($event) ?? 0)"
              (applyCreditsInput)="payment.updateFlightCreditsAndTotal(readDollars($event) ?? 0)"
            />
          }
        </div>
      </app-fold-line>
    }
  `,
})
export class Discounts {
  readonly takesCode = input.required<boolean>();
  readonly takesPoints = input.required<boolean>();
  readonly aboutPoints = input<TemplateRef<unknown>>();

  protected readonly payment = inject(PaymentService);
  protected readonly promo = inject(PromoEntry);
  private readonly promoCodes = inject(PromoCodeService);
  private readonly store = inject(StoreService);
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly readDollars = readDollars;
  protected readonly readPoints = readPoints;

  private readonly advertised = toSignal(this.promoCodes.promoCodeBannerData$);
  /** The airline advertises discounts on fares in dollars. */
  protected readonly promotion = computed(() => {
    const booking = this.payment.booking();
    return booking && isPointsBooking(booking) ? undefined : this.advertised();
  });
  protected readonly appliedCode = toSignal(this.promoCodes.userAppliedPromoCode$);
  private readonly credits = toSignal(this.store.creditShell$, { initialValue: -1 });
  private readonly points = toSignal(this.store.loyaltyPoints$, { initialValue: -1 });
  private readonly paysBundlesWithPoints = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.BundlePoints);

  protected readonly hasPromoDiscount = computed(() => {
    const { totalDiscountAmount, baseFareDiscountAmount } = this.promoCodes;
    return this.payment.discountAmount() > 0 || (totalDiscountAmount() > 0 && !baseFareDiscountAmount());
  });

  protected readonly isOpen = openLine('discounts');
  /** Empty if the traveller has nothing that could lower the total. */
  protected readonly heading = computed(() => {
    const ways = [
      this.takesCode() && 'Promo Code',
      this.takesPoints() && (!this.paysBundlesWithPoints() || this.points() > 0) && 'TavroPoints',
      this.takesPoints() && this.credits() > 0 && 'Flight Credits',
    ].filter(Boolean);
    if (!ways.length && this.takesPoints() && this.payment.areBalancesMissing()) return 'TavroPoints or Flight Credits';
    return ways.join(', ').replace(/, ([^,]*)$/, ' or $1');
  });
  /** Everything in this line that lowers the total. */
  private readonly applied = computed(() => {
    const [points, credits] = this.takesPoints() ? [this.payment.appliedPoints(), this.payment.appliedFlightCredits()] : [0, 0];
    return [
      (this.takesCode() && this.hasPromoDiscount() && this.appliedCode()) || '',
      // Bundles that are priced in points have their own line.
      points && !this.paysBundlesWithPoints() ? `${wholePoints(points)} ${LOYALTY_REWARD_NAME}` : '',
      credits ? `${inDollars(credits)} in flight credits` : '',
    ].filter(Boolean);
  });
  protected readonly note = computed(() => {
    const applied = this.applied();
    if (applied.length) return `${new Intl.ListFormat('en-US').format(applied)} applied`;
    const { bannerText, promoCode } = (this.takesCode() && this.promotion()) || {};
    return bannerText && promoCode ? `${bannerText} Code: ${promoCode}` : '';
  });

  constructor() {
    // Opens by itself when there is something that the traveller has to know.
    const hasNews = computed(
      () => !!this.promo.errorMessage() || !!this.promo.unappliedCode() || (this.takesPoints() && this.payment.areBalancesMissing()),
    );
    effect(() => {
      if (hasNews()) this.isOpen.set(true);
    });
    const behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';
    this.promo.fieldWanted$.pipe(takeUntilDestroyed()).subscribe(() => this.showPromoCode(behavior));
  }

  /** Leads the traveller to the field for the promo code. */
  showPromoCode(behavior: ScrollBehavior) {
    this.isOpen.set(true);
    leadToMistake(() => this.element.querySelector<HTMLElement>('shared-promo-code') ?? undefined, behavior);
  }
}
