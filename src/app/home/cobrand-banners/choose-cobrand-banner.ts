import type { CobrandSkinnyBanner } from '../../core/cms/cms-content';
import { PromoType } from '../../core/cms/cms-content';

/** Who holds the airline's card reads what it earns, everybody else how to get it; without either a promotion for all. */
export function chooseCobrandBanner(banners: readonly CobrandSkinnyBanner[], isCardHolder: boolean) {
  const first = (type: PromoType) => banners.find(({ contentType }) => contentType === type);
  return first(isCardHolder ? PromoType.COBRAND_EARN : PromoType.COBRAND_APPLY) ?? first(PromoType.REGULAR_PROMO) ?? null;
}
