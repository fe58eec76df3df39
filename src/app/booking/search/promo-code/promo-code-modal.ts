import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import type { PromoCodeBannerData } from '../../../core/booking/promo-code-service';
import { ModalLayout } from '../../../ui/modal/modal-layout';

/** The terms of a promotion. */
@Component({
  selector: 'booking-mobile-shared-ui-promo-code-modal',
  imports: [ModalLayout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout borderRadius="0" bodyTopPadding="12">
      <h2 header-content class="text-2xl">Promotion Details</h2>
      <div body-content class="page-column">
        <div class="card space-y-4">
          @for (detail of modalDetailsContent(); track $index) {
            <div>
              <h3 class="text-base">{{ detail.header }}</h3>
              <p>{{ detail.paragraphText }}</p>
            </div>
          }
        </div>
      </div>
    </booking-mobile-modal-layout>
  `,
})
export class PromoCodeModal {
  readonly modalDetailsContent = input<PromoCodeBannerData['details']>([]);
}
