import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { SkinnyBannerService } from '../../core/cms/skinny-banner-service';
import { SkinnyBanner } from './skinny-banner';

/** Shows the airline's current message on a page, if there is one and the traveller hasn't closed it. */
@Component({
  selector: 'app-skinny-banner-slot',
  imports: [SkinnyBanner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block empty:hidden' },
  template: `
    @if (banners.showSkinnyBanner() && banners.skinnyBannerData(); as banner) {
      <shared-skinny-banner animate.enter="arriving" appVersion [data]="banner" (closeBanner)="banners.closeSkinnyBanner()" />
    }
  `,
  styles: `
    .arriving {
      animation: arrive 0.4s;
    }

    @keyframes arrive {
      from {
        opacity: 0;
      }
    }
  `,
})
export class SkinnyBannerSlot {
  protected readonly banners = inject(SkinnyBannerService);
}
