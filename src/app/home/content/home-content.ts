import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ContentLinks } from '../../core/cms/content-links';
import { mediaQuery } from '../../platform/device/media-query';
import { SecondaryPromoCard } from '../../widgets/editorial/blocks/secondary-promo-card';
import { SinglePromoBanner } from '../../widgets/editorial/blocks/single-promo-banner';
import { HomeComponentService } from './home-component-service';

/** The editors' content for the home page: a promotion, three more, and the airline's perks. */
@Component({
  selector: 'app-home-content',
  imports: [SecondaryPromoCard, SinglePromoBanner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid grid-cols-1 gap-3 md:gap-6' },
  template: `
    <shared-single-promo-banner id="promotion" [data]="promotion()" (linkClicked)="open($event)" />
    @if (editorial.secondaryPromoComponents(); as promotions) {
      @if (promotions.length) {
        <section id="promotions" aria-label="Promotions" [class]="list()">
          @for (promotion of promotions; track promotion) {
            <shared-secondary-promo-component
              backgroundColor="no-bg"
              [shape]="isPhone() ? 'row' : 'low'"
              [data]="promotion"
              (linkClicked)="open($event)"
            />
          }
        </section>
      }
    }
    @if (editorial.ourPerks(); as perks) {
      @if (perks.length) {
        <section id="our-perks" class="mt-2" aria-labelledby="our-perks-heading">
          <p class="text-[0.8125rem] font-semibold text-primary-dark">Tavro Does it Better</p>
          <h2 id="our-perks-heading" class="mb-2 text-xl leading-7 md:mb-3 md:text-2xl md:leading-8">Our Perks</h2>
          <div [class]="list()">
            @for (perk of perks; track perk) {
              <shared-secondary-promo-component
                [backgroundColor]="isPhone() ? 'no-bg' : perk.colorTheme"
                [shape]="isPhone() ? 'row' : 'low'"
                [data]="perk"
                (linkClicked)="open($event)"
              />
            }
          </div>
        </section>
      }
    }
  `,
})
export class HomeContent {
  private readonly links = inject(ContentLinks);
  protected readonly editorial = inject(HomeComponentService);

  readonly isCardHolder = input.required<boolean>();

  /** Where cards would make the page very long. */
  protected readonly isPhone = mediaQuery('(width < 48rem)');
  protected readonly list = computed(() => (this.isPhone() ? 'card block divide-y divide-line py-1.5!' : 'grid grid-cols-3 gap-6'));

  protected readonly promotion = computed(() => {
    const forTraveller = this.isCardHolder() ? this.editorial.cobrandEarnBanner() : this.editorial.cobrandApplyBanner();
    return forTraveller ?? this.editorial.singlePromoBanner();
  });

  protected open(link: string) {
    this.links.open(link, [{ tag: 'utm_campaign', value: 'home_promo' }]);
  }
}
