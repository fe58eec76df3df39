import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import type { PromoCodeBannerData } from '../../../core/booking/promo-code-service';
import { ModalService } from '../../../ui/modal/modal-service';
import { PromoCodeModal } from './promo-code-modal';

/** Advertises a promotion and its code in a line across the page. Empty if either is missing. */
@Component({
  selector: 'booking-mobile-shared-ui-promo-code-banner',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (promoCodeBannerData(); as promotion) {
      @if (promotion.bannerText && promotion.promoCode) {
        <p class="bg-tint px-4 py-3 text-center text-sm text-ink-navy lg:text-base">
          {{ promotion.bannerText }} Code: <strong class="font-semibold">{{ promotion.promoCode }}</strong>
          @if (promotion.details.length) {
            <!-- The focus ring is inside the button, because the banner may clip anything outside. -->
            <button
              type="button"
              class="-my-3 -mr-2 -ml-1 min-h-11 rounded-lg px-2 underline focus-visible:shadow-[inset_0_0_0_2px_var(--color-primary)]"
              (click)="showDetailsModal(promotion)"
            >
              Details
            </button>
          }
        </p>
      }
    }
  `,
})
export class PromoCodeBanner {
  private readonly modals = inject(ModalService);

  readonly promoCodeBannerData = input<PromoCodeBannerData | null>();

  async showDetailsModal({ details }: PromoCodeBannerData) {
    const modal = await this.modals.createModalWithAnalyticsEvent({
      component: PromoCodeModal,
      componentProps: { modalDetailsContent: details },
      modalName: 'promo-code-mobile-modal',
    });
    await modal.present();
  }
}
