import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroCreditCard, heroStar, heroTicket } from '@ng-icons/heroicons/outline';
import { UiPrice } from '../../widgets/price/ui-price';

export type GivenBackKind = 'credit' | 'refund' | 'points';

/** An amount that the traveller gets back, and where it goes. */
export interface GivenBackRow {
  kind: GivenBackKind;
  amount: number;
  text: string;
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
        <div class="grid min-w-0 flex-1 grid-cols-[1fr_auto] items-center gap-x-3">
          <h3 class="font-sans text-base leading-6 text-ink">{{ titles[row.kind] }}</h3>
          <p class="text-right text-ink-navy">
            <ui-price
              formatWithComma
              bold="semibold"
              color=""
              [amount]="row.amount"
              [hideSign]="row.kind === 'points'"
              [hideCents]="row.kind === 'points'"
            />
          </p>
          <p class="col-span-2 text-[0.8125rem] leading-4.5 text-muted">{{ row.text }}</p>
        </div>
      </div>
    }
  `,
})
export class GivenBack {
  readonly rows = input.required<readonly GivenBackRow[]>();

  protected readonly titles = TITLES;
  protected readonly icons = ICONS;
}
