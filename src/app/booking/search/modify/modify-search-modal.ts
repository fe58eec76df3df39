import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { finalize } from 'rxjs';
import type { AvailabilityRequest } from '../../../core/model/flights/availability-request';
import { XMarkIcon } from '../../../ui/icons/x-mark-icon';
import { Sky } from '../../../ui/sky/sky';
import { FlightSearch } from '../flight-search';
import type { PastSearchEntry } from '../past-searches';
import { SearchStart } from '../search-start';

export interface ModifySearchData {
  initialRequest: AvailabilityRequest;
  pastSearches: readonly PastSearchEntry[];
}

/** The search form in a dialog over a booking page, prefilled with the page's search. Closes once the flights of a new search are shown. */
@Component({
  selector: 'booking-mobile-modify-search-modal',
  imports: [FlightSearch, Sky, XMarkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sky>
      <div class="title">
        <h2 [id]="dialog.config.ariaLabelledBy">Modify Search</h2>
        <button type="button" aria-label="Close modify search" [disabled]="start.isSearching()" (click)="dialog.close()">
          <shared-x-mark-icon class="pointer-events-none" />
        </button>
      </div>
    </app-sky>
    <div class="page-column">
      <booking-mobile-flight-search
        instanceId="modal"
        keepsCompanions
        [initialRequest]="data.initialRequest"
        [pastSearches]="data.pastSearches"
        [isSearching]="start.isSearching()"
        (searchSubmit)="onSearchSubmit($event)"
        (pastSearchSubmit)="onSearchSubmit($event, true)"
      />
    </div>
  `,
  styles: `
    :host {
      position: fixed;
      inset: 0;
      overflow-y: auto;
      /* Keeps a field that moves to the top clear of an iPhone's clock. */
      scroll-padding-top: env(safe-area-inset-top);
      overscroll-behavior: contain;
      background: var(--color-ground);
      animation: rise 200ms ease-out;
    }

    @keyframes rise {
      from {
        opacity: 0;
        transform: translateY(16px);
      }
    }

    /* Looks like a page header. */
    .title {
      display: grid;
      grid-template-columns: 44px 1fr 44px;
      align-items: center;
      width: 100%;
      max-width: 656px;
      padding-top: env(safe-area-inset-top);
      margin: 0 auto;
    }

    h2 {
      grid-column: 2;
      font-size: 1.0625rem;
      line-height: 1.25rem;
      color: #fff;
      text-align: center;
    }

    button {
      display: grid;
      place-items: center;
      height: 44px;
      margin-right: -16px;
      border-radius: 50%;
    }
  `,
})
export class ModifySearchModal {
  protected readonly dialog = inject<DialogRef<boolean>>(DialogRef);
  protected readonly data = inject<ModifySearchData>(DIALOG_DATA);
  protected readonly start = inject(SearchStart);
  private readonly destroyRef = inject(DestroyRef);

  protected onSearchSubmit(request: AvailabilityRequest, isPastSearch = false) {
    // Once started, the search can't be cancelled, because the trip may already have been dropped.
    this.dialog.disableClose = true;
    this.start
      .searchAnew(request, isPastSearch)
      .pipe(
        finalize(() => (this.dialog.disableClose = false)),
        takeUntilDestroyed(this.destroyRef),
      )
      .subscribe(() => this.dialog.close(true));
  }
}
