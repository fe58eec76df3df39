/*
 * Presents the upgrade from the bare fare to Qira, with texts that depend on whether the traveller
 * pays with points. A feature flag decides whether the price of a carry-on bag is requested and
 * where its badge appears. The flag and the price input lead to the wanted price, which is then
 * loaded into a signal that the badge reads. Everything else about the offer is inherited from
 * UpgradeOffer.
 */
import { CurrencyPipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { catchError, of, switchMap } from 'rxjs';
import { FeatureFlag } from '../../../../core/model/feature-flag';
import { FeatureFlagService } from '../../../../platform/flags/feature-flag-service';
import { ButtonsPrimary } from '../../../../ui/buttons/buttons-primary';
import { ButtonsSecondary } from '../../../../ui/buttons/buttons-secondary';
import { CheckIcon } from '../../../../ui/icons/check-icon';
import { XMarkIcon } from '../../../../ui/icons/x-mark-icon';
import { UiPrice } from '../../../../widgets/price/ui-price';
import { UpgradeOffer } from './upgrade-offer';

/**
 * Used both in the list of benefits and by the template, so the two texts stay equal.
 */
const CARRY_ON = 'Carry-on bag';
const TITLE = 'Upgrade to Qira for full flexibility plus a carry-on bag';
/** Flights paid with points can't be changed. */
const TITLE_IN_POINTS = 'Upgrade to Qira for full credit and a carry-on bag';

/** Offers Qira to travellers who have chosen the bare fare. */
@Component({
  selector: 'shared-no-flex-upgrade-modal',
  imports: [ButtonsPrimary, ButtonsSecondary, CheckIcon, CurrencyPipe, UiPrice, XMarkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './no-flex-upgrade-modal.html',
  styleUrl: './upgrade-offer.css',
})
export class NoFlexUpgradeModal extends UpgradeOffer {
  private readonly carryOnPriceAbTest = inject(FeatureFlagService).getFeatureFlagValueSignal<number>(FeatureFlag.CarryOnPriceABTest);

  /** In dollars. Only requested if the price is shown. */
  readonly carryOnPrice = input<Observable<number>>();
  readonly title = input<string>();
  readonly titleHighlight = input<string>();
  readonly description = input<string>();
  readonly centerHeader = input(false, { transform: booleanAttribute });

  protected readonly carryOn = CARRY_ON;
  /**
   * A title from the parent wins over both defaults, even an empty one, since only null and
   * undefined fall through.
   */
  protected readonly heading = computed(() => this.title() ?? (this.isPointsLoyalty() ? TITLE_IN_POINTS : TITLE));
  /**
   * In dollars the list has three entries, starting with flight changes; in points only the bag
   * and the credit remain.
   */
  protected readonly benefits = computed(() => {
    const benefits = [CARRY_ON, 'Full credit for cancellations'];
    return this.isPointsLoyalty() ? benefits : ['Flight changes', ...benefits];
  });

  /**
   * With a flag other than 1 or 2, or one not yet known, this is undefined and the price is never
   * subscribed to.
   */
  private readonly priceWanted = computed(() => ([1, 2].includes(this.carryOnPriceAbTest() ?? 0) ? this.carryOnPrice() : undefined));
  /** If the price can't be loaded, the offer is shown without it. */
  protected readonly shownCarryOnPrice = toSignal(
    toObservable(this.priceWanted).pipe(switchMap((price) => price?.pipe(catchError(() => of(0))) ?? of(0))),
    { initialValue: 0 },
  );
  /**
   * A price of 0 stands for "no price" and gives no badge. With a price of 35, flag 2 gives
   * 'inNoFlex' and flag 1 gives 'inQira'.
   */
  protected readonly badge = computed(() => this.shownCarryOnPrice() && (this.carryOnPriceAbTest() === 2 ? 'inNoFlex' : 'inQira'));
}
