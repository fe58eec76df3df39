import type { CobrandSkinnyBannerEntry } from '../../core/cms/cms-content';
import { PromoType } from '../../core/cms/cms-content';

/** Card holders see what the airline's card earns, others how to get it. If their banner is missing, they see a general promotion. */
export function chooseCobrandBanner(banners: readonly CobrandSkinnyBannerEntry[], isCardHolder: boolean) {
  const first = (type: PromoType) => banners.find(({ contentType }) => contentType === type);
  return first(isCardHolder ? PromoType.COBRAND_EARN : PromoType.COBRAND_APPLY) ?? first(PromoType.REGULAR_PROMO) ?? null;
}
