/*
 * Collects what a payment gives back and draws it as a list. amountsGivenBack reads the amounts
 * from the payment and drops the empty ones; its caller adds a text to each that is left and
 * passes the result to the component as rows. The kind of an amount ties the two halves together:
 * it selects the title, the icon and the number format.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroCreditCard, heroStar, heroTicket } from '@ng-icons/heroicons/outline';
import type { GivenBackAmount } from '../../core/booking/committed-booking';
import { UiPrice } from '../../widgets/price/ui-price';
import type { PaymentService } from '../purchase/payment-service';

/**
 * Derived from the amount's own type, so a kind added there won't compile until it has a title and
 * an icon below.
 */
type GivenBackKind = GivenBackAmount['kind'];

export interface GivenBackRow extends GivenBackAmount {
  /** Where the amount goes. */
  text: string;
}

/** What the change in hand gives back, as its summary shows it. */
export function amountsGivenBack(
  payment: Pick<PaymentService, 'creditAmount' | 'creditAccount' | 'refundAmount' | 'pointsRefundAmount' | 'pointsAccount'>,
): GivenBackAmount[] {
  // The order here is the order on the screen. The amounts are read during the call, so a computed
  // signal that calls this function follows their changes.
  const amounts: GivenBackAmount[] = [
    { kind: 'credit', amount: payment.creditAmount(), account: payment.creditAccount() },
    { kind: 'refund', amount: payment.refundAmount() },
    { kind: 'points', amount: payment.pointsRefundAmount(), account: payment.pointsAccount() },
  ];
  // Drops amounts of 0: a credit of 40, a refund of 80.5 and no points leave two entries.
  return amounts.filter(({ amount }) => amount);
}

const TITLES: Readonly<Record<GivenBackKind, string>> = { credit: 'Flight credit', refund: 'Refund', points: 'TavroPoints' };
const ICONS: Readonly<Record<GivenBackKind, string>> = { credit: heroTicket, refund: heroCreditCard, points: heroStar };

/** Lists what the traveller gets back. Credits and money aren't added up, because they aren't the same. */
@Component({
  selector: 'app-given-back',
  imports: [NgIcon, UiPrice],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @for (row of rows(); track row.kind) {
      <div class="flex items-center gap-3 border-line py-3 not-last:border-b last:pb-0">
        <span class="grid size-10 flex-none place-items-center rounded-xl bg-tint text-primary">
          <ng-icon size="22px" [svg]="icons[row.kind]" />
        </span>
        <div class="grid min-w-0 flex-1 grid-cols-[1fr_auto] items-center gap-x-3 large-letters:grid-cols-1">
          <h3 class="font-sans text-base leading-6 text-ink">{{ titles[row.kind] }}</h3>
          <p class="text-right text-ink-navy large-letters:text-start">
            <ui-price
              formatWithComma
              bold="semibold"
              color=""
              [amount]="row.amount"
              [hideSign]="row.kind === 'points'"
              [hideCents]="row.kind === 'points'"
            />
          </p>
          <p class="col-span-full text-[0.8125rem] leading-4.5 text-muted first-letter:uppercase">{{ row.text }}</p>
        </div>
      </div>
    }
  `,
})
export class GivenBack {
  /**
   * A kind may occur only once, because the template tracks rows by it. Points appear without
   * dollar sign and cents.
   */
  readonly rows = input.required<readonly GivenBackRow[]>();

  protected readonly titles = TITLES;
  protected readonly icons = ICONS;
}
