import { DecimalPipe } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, output, signal } from '@angular/core';
import { takeUntilDestroyed, toSignal } from '@angular/core/rxjs-interop';
import dayjs from 'dayjs';
import { distinctUntilChanged, filter, finalize, map, skip, switchMap, timer } from 'rxjs';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { parseLedgerTransactions } from '../../core/account/parse-ledger-transactions';
import { failureOf } from '../../core/api/failure';
import { SharedLinks } from '../../core/config/shared-links';
import { airlineNow } from '../../core/model/time/airline-now';
import { StoreService } from '../../core/state/store-service';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { loadAtOnce } from '../../ui/page/load-each-visit';
import { LoadFailure } from '../../ui/page/load-failure';
import { ProfileCard } from '../../widgets/profile-card/profile-card';
import { TransactionsTable } from './transactions-table';
import { ViewMore } from './view-more';

const PROGRAMME_START = '2021-05-20';
/** Includes fractions of a second, so that points earned just now are in the range. */
const MOMENT = 'YYYY-MM-DDTHH:mm:ss.SSSZ';
const POLL_MILLIS = 30_000;
const FIRST_ROWS = 5;
const FURTHER_ROWS = 15;

/** The points that a member can spend, always up to date, and the transactions behind them. */
@Component({
  selector: 'app-points-ledger',
  imports: [DecimalPipe, Hyperlink, LoadFailure, ProfileCard, TransactionsTable, ViewMore],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <shared-profile-card cardTitle="TavroPoint Activity" isPageTitle useFontPoppins>
      <!-- Keeps its place, so that nothing moves when the points arrive. -->
      <p rightTitle class="text-lg max-lg:hidden" [class.invisible]="points() < 0">
        <b class="font-semibold">{{ points() | number: '1.0-0' : 'en-US' }}</b> Available TavroPoints
      </p>
      <p description>
        You can redeem TavroPoints for Reward travel by selecting “Book with TavroPoints” during flight search. For more information,
        <a sharedHyperlink target="_blank" rel="noopener" [href]="faqs">visit the FAQs.</a> TavroPoints expire after 2 years of account
        inactivity.
      </p>
      <p class="mb-2 text-lg lg:hidden" [class.invisible]="points() < 0">
        <b class="font-semibold">{{ points() | number: '1.0-0' : 'en-US' }}</b> Available TavroPoints
      </p>
      @if (load.state() === 'failed') {
        <app-load-failure text="We couldn't load your activity." (again)="load.again()" />
      } @else {
        <shared-feature-loyalty-transactions-table [transactions]="visibleLedgerTrans()" [loading]="!load.value()" />
        @if (ledgerTrans().length) {
          <shared-feature-loyalty-view-more
            [visibleItems]="visibleLedgerTrans().length"
            [totalItems]="ledgerTrans().length"
            (viewMore)="showNextLoyaltyTransActions()"
          />
        }
      }
    </shared-profile-card>
  `,
})
export class PointsLedger {
  private readonly loyalty = inject(LoyaltyService);
  private readonly points$ = inject(StoreService).loyaltyPoints$;

  /** Emits when the ledger has loaded or failed to load. */
  readonly settled = output();

  /** Below zero until the balance is known. If a request fails, the last balance stays. */
  protected readonly points = toSignal(this.points$, { requireSync: true });
  protected readonly load = loadAtOnce(() =>
    this.loyalty.getLedgerPoints(dayjs(PROGRAMME_START).format(MOMENT), dayjs(airlineNow()).format(MOMENT)).pipe(
      map(({ data, error }) => {
        if (error) throw failureOf({ message: 'The ledger could not be read.' });
        return parseLedgerTransactions(data);
      }),
      finalize(() => this.settled.emit()),
    ),
  );
  protected readonly ledgerTrans = computed(() => this.load.value() ?? []);
  private readonly shownRows = signal(FIRST_ROWS);
  protected readonly visibleLedgerTrans = computed(() => this.ledgerTrans().slice(0, this.shownRows()));
  protected readonly faqs = SharedLinks.BaseFlytavroLink + SharedLinks.RedeemTavroPointsLink;

  constructor() {
    timer(0, POLL_MILLIS)
      .pipe(
        switchMap(() => this.loyalty.getRedeemablePoints()),
        takeUntilDestroyed(),
      )
      .subscribe();
    // Whatever has changed the balance belongs in the list.
    this.points$
      .pipe(
        distinctUntilChanged(),
        skip(1),
        filter(() => this.load.state() === 'ready'),
        takeUntilDestroyed(),
      )
      .subscribe(() => this.load.again());
  }

  protected showNextLoyaltyTransActions() {
    this.shownRows.update((count) => count + FURTHER_ROWS);
  }
}
