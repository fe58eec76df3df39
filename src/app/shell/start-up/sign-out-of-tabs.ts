import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { firstValueFrom } from 'rxjs';
import { AuthService } from '../../core/identity/auth-service';
import { StoreService } from '../../core/state/store-service';
import { LostGuests } from './lost-guests';

const SIGN_OUT = 'tavro-sign-out';

/** Signs the traveller out of all tabs of a browser when they sign out of one. */
@Injectable({ providedIn: 'root' })
export class SignOutOfTabs {
  private readonly auth = inject(AuthService);
  private readonly store = inject(StoreService);
  private readonly lostGuests = inject(LostGuests);

  follow() {
    if (Capacitor.isNativePlatform()) return;
    // Safari tells nothing to a page that it keeps for the Back button.
    document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && this.hear());
    addEventListener('storage', ({ key, newValue }) => {
      if (key === SIGN_OUT && newValue) this.hear(newValue === 'refused' ? newValue : undefined);
    });
    this.store.onLogOut$.subscribe(tellOtherTabs);
  }

  private hear(why?: 'refused') {
    void this.leave(why).catch(() => undefined);
  }

  private async leave(why = '') {
    if (!this.store.authenticatedSubject.value) return;
    // A tab that was asleep may hear of the sign-out only after somebody has signed in again.
    if (await firstValueFrom(this.auth.getAuth0Token())) return;
    if (!why) this.lostGuests.expectLogOut();
    this.auth.handleAuth0Response(`${location.origin}?logout=${why}`);
  }
}

/**
 * Writes a value that the other tabs hear of, and removes it at once. They hear of changes in the order in which they were made, so the
 * tokens are gone by then. The message of a `BroadcastChannel` may arrive while a busy tab still sees them.
 */
function tellOtherTabs(why: 'refused' | undefined | void) {
  try {
    localStorage.setItem(SIGN_OUT, why ?? 'asked');
    localStorage.removeItem(SIGN_OUT);
  } catch {
    // There is no space left. The other tabs notice it when the traveller comes back to them.
  }
}
