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

/** The search form over a booking page, filled in with its search. It closes once the flights of another search are shown. */
@Component({
  selector: 'booking-mobile-modify-search-modal',
  imports: [FlightSearch, Sky, XMarkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <app-sky>
      <h2
        class="pt-[max(24px,env(safe-area-inset-top))] text-[26px] leading-8 tracking-tight text-white"
        [id]="dialog.config.ariaLabelledBy"
      >
        Modify Search
      </h2>
    </app-sky>
    <button type="button" class="close" aria-label="Close modify search" [disabled]="start.isSearching()" (click)="dialog.close()">
      <shared-x-mark-icon class="pointer-events-none" />
    </button>
    <div class="page-column">
      <booking-mobile-flight-search
        instanceId="modal"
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

    .close {
      position: absolute;
      top: calc(max(24px, env(safe-area-inset-top)) + 10px);
      right: max(1px, 50% - 335px);
      display: grid;
      place-items: center;
      width: 44px;
      height: 44px;
      border-radius: 50%;
      color: #fff;
    }
  `,
})
export class ModifySearchModal {
  protected readonly dialog = inject<DialogRef<boolean>>(DialogRef);
  protected readonly data = inject<ModifySearchData>(DIALOG_DATA);
  protected readonly start = inject(SearchStart);
  private readonly destroyRef = inject(DestroyRef);

  protected onSearchSubmit(request: AvailabilityRequest, isPastSearch = false) {
    // What has begun goes through: the trip may be dropped already.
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
