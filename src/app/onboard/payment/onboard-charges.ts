/*
 * Lists what is bought on board, one card for each charge, with the title and the amount on one
 * line and the subtitle below. The container only repeats the card; it neither adds up the amounts
 * nor changes them.
 */
import { CurrencyPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

export interface OnboardCharge {
  title: string;
  /** In dollars. */
  total: number;
  /**
   * Required, but may be blank: a subtitle of nothing but spaces is trimmed to an empty text, and
   * its line is left out.
   */
  subtitle: string;
}

/** One item that is bought on board. */
@Component({
  selector: 'shared-onboard-charge-card',
  imports: [CurrencyPipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (charge(); as charge) {
      <p class="flex justify-between gap-3">
        <span>{{ charge.title }}</span> <span>{{ charge.total | currency }}</span>
      </p>
      @if (charge.subtitle.trim(); as subtitle) {
        <p class="text-sm text-muted">{{ subtitle }}</p>
      }
    }
  `,
})
export class OnboardChargeCard {
  /**
   * Until a charge is set, the card stays empty.
   */
  readonly charge = input<OnboardCharge>();
}

/**
 * Charges have no id and may be identical, for instance the same snack bought twice, so they are
 * tracked by position.
 */
@Component({
  selector: 'shared-onboard-charges-container',
  imports: [OnboardChargeCard],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid gap-2' },
  template: `
    @for (charge of outstandingCharges(); track $index) {
      <shared-onboard-charge-card [charge]="charge" />
    }
  `,
})
export class OnboardChargesContainer {
  readonly outstandingCharges = input<readonly OnboardCharge[]>([]);
}
