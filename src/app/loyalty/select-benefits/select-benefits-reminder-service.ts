import { inject, Injectable } from '@angular/core';
import { Router } from '@angular/router';
import { combineLatest, filter, switchMap, take, takeUntil } from 'rxjs';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { accountDialogFor } from '../../core/identity/profile-completeness';
import { firstNameOf } from '../../core/model/first-name';
import { StoreService } from '../../core/state/store-service';
import { readSession, writeSession } from '../../platform/storage/session-storage';
import { DialogService } from '../../ui/modal/dialog-service';
import type { ReminderData } from './select-benefits-reminder-modal';
import { SelectBenefitsReminderModal } from './select-benefits-reminder-modal';

/** Set in session storage once the reminder has appeared, until the app is started again. */
const REMINDER_SHOWN = 'selectBenefitsReminderShown';

/** Reminds a member of benefits to choose, once each time the app is started. */
@Injectable({ providedIn: 'root' })
export class SelectBenefitsReminderService {
  private readonly loyalty = inject(LoyaltyService);
  private readonly store = inject(StoreService);
  private readonly dialogs = inject(DialogService);
  private readonly router = inject(Router);

  showIfEligible(isMobileApp = false) {
    if (!mayRemind()) return;
    const { url } = this.router;
    const signedOut$ = this.store.authenticated$.pipe(filter((authenticated) => authenticated === false));
    // The dialog about missing account details comes first, and the reminder must not cover it.
    const accountComplete$ = combineLatest([this.store.user$, this.store.auth0Token$]).pipe(
      filter(([user, token]) => !accountDialogFor(user, token)),
      take(1),
    );
    accountComplete$
      .pipe(
        switchMap(() => this.loyalty.getSelectBenefits()),
        takeUntil(signedOut$),
      )
      .subscribe((benefits) => {
        const count = benefits?.selectionsAvailable ?? 0;
        // Another page may have shown the reminder in the meantime, or the member may have gone on, even to pay for a trip.
        if (count > 0 && mayRemind() && this.router.url === url) this.remind(count, isMobileApp);
      });
  }

  private remind(count: number, isMobileApp: boolean) {
    writeSession(REMINDER_SHOWN, 1);
    this.dialogs.open<unknown, ReminderData>(SelectBenefitsReminderModal, {
      title: 'selectBenefitsReminderModal',
      data: { count, isMobileApp, firstName: firstNameOf(this.store.snapshot().user?.profile) },
    });
  }
}

/** Without session storage there is no reminder, because it would appear again and again. */
function mayRemind() {
  try {
    return readSession(REMINDER_SHOWN) === null;
  } catch {
    return false;
  }
}
