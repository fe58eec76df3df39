import { inject, Injectable } from '@angular/core';
import { combineLatest, filter, switchMap, take, takeUntil } from 'rxjs';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { accountDialogFor } from '../../core/identity/profile-completeness';
import { StoreService } from '../../core/state/store-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { readSession, writeSession } from '../../platform/storage/session-storage';
import type { ReminderData } from './select-benefits-reminder-modal';
import { SelectBenefitsReminderModal } from './select-benefits-reminder-modal';

/** Stands in session storage from the reminder until the app is started afresh. */
const REMINDER_SHOWN = 'selectBenefitsReminderShown';

/** Reminds a member of benefits to choose, once while the app runs. */
@Injectable({ providedIn: 'root' })
export class SelectBenefitsReminderService {
  private readonly loyalty = inject(LoyaltyService);
  private readonly store = inject(StoreService);
  private readonly dialogs = inject(DialogService);

  showIfEligible(isMobileApp = false) {
    if (!mayRemind()) return;
    const signedOut$ = this.store.authenticated$.pipe(filter((authenticated) => authenticated === false));
    // What is missing in the account comes first, and must not lie below this.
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
        // Another page may have asked meanwhile.
        if (count > 0 && mayRemind()) this.remind(count, isMobileApp);
      });
  }

  private remind(count: number, isMobileApp: boolean) {
    writeSession(REMINDER_SHOWN, 1);
    const { preferredFirstName, firstName } = this.store.snapshot().user?.profile ?? {};
    this.dialogs.open<unknown, ReminderData>(SelectBenefitsReminderModal, {
      title: 'selectBenefitsReminderModal',
      data: { count, isMobileApp, firstName: preferredFirstName || firstName || '' },
    });
  }
}

/** Without session storage nobody is reminded: it would never end. */
function mayRemind() {
  try {
    return readSession(REMINDER_SHOWN) === null;
  } catch {
    return false;
  }
}
