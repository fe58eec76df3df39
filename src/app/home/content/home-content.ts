import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ContentLinks } from '../../core/cms/content-links';
import { SecondaryPromoCard } from '../../widgets/editorial/blocks/secondary-promo-card';
import { SinglePromoBanner } from '../../widgets/editorial/blocks/single-promo-banner';
import { HomeComponentService } from './home-component-service';

/** The editors' content for the home page: a promotion, three more, and the airline's perks. */
@Component({
  selector: 'app-home-content',
  imports: [SecondaryPromoCard, SinglePromoBanner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-8' },
  template: `
    <shared-single-promo-banner id="promotion" [data]="promotion()" (linkClicked)="open($event)" />
    @if (editorial.secondaryPromoComponents(); as promotions) {
      @if (promotions.length) {
        <section id="promotions" class="grid gap-5 md:grid-cols-3 md:gap-6" aria-label="Promotions">
          @for (promotion of promotions; track promotion) {
            <shared-secondary-promo-component backgroundColor="no-bg" [data]="promotion" (linkClicked)="open($event)" />
          }
        </section>
      }
    }
    @if (editorial.ourPerks(); as perks) {
      @if (perks.length) {
        <section id="our-perks" aria-labelledby="our-perks-heading">
          <p class="text-[0.8125rem] font-semibold text-primary-dark">Tavro Does it Better</p>
          <h2 id="our-perks-heading" class="mb-4 text-2xl leading-8">Our Perks</h2>
          <div class="grid gap-4 md:grid-cols-3 md:gap-6">
            @for (perk of perks; track perk) {
              <shared-secondary-promo-component [backgroundColor]="perk.colorTheme" [data]="perk" (linkClicked)="open($event)" />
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

  protected readonly promotion = computed(() => {
    const forTraveller = this.isCardHolder() ? this.editorial.cobrandEarnBanner() : this.editorial.cobrandApplyBanner();
    return forTraveller ?? this.editorial.singlePromoBanner();
  });

  protected open(link: string) {
    this.links.open(link, [{ tag: 'utm_campaign', value: 'home_promo' }]);
  }
}
