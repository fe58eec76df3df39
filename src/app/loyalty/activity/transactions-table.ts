import { DatePipe, DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import type { LedgerTransaction } from '../../core/account/parse-ledger-transactions';
import { StoreService } from '../../core/state/store-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { Spinner } from '../../ui/buttons/spinner';
import { CardOffer } from './card-offer';
import { ledgerRows } from './ledger-rows';

/** The transactions in which a member earned or spent points. */
@Component({
  selector: 'shared-feature-loyalty-transactions-table',
  imports: [CardOffer, DatePipe, DecimalPipe, Spinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './transactions-table.html',
})
export class TransactionsTable {
  private readonly browser = inject(BrowserService);
  private readonly store = inject(StoreService);

  readonly transactions = input.required<readonly LedgerTransaction[]>();
  readonly loading = input(false);

  protected readonly rows = computed(() => ledgerRows(this.transactions()));
  protected readonly isCardHolder = toSignal(this.store.isCardHolder$);
  private readonly offering = toSignal(this.store.barclaysOffering$);
  /** The address for applying for the card. Until it is known, the offers keep their place, so that no row moves. */
  protected readonly application = computed(() => this.offering()?.applyNowUrl);

  protected tavroEasyCtaClicked() {
    void this.browser.openPage(this.application()!);
  }
}
