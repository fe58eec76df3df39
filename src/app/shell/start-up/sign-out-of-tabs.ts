import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { firstValueFrom } from 'rxjs';
import { AuthService } from '../../core/identity/auth-service';
import { StoreService } from '../../core/state/store-service';

const CHANNEL = 'tavro-sign-out';

/** Signs the traveller out of all tabs of a browser when they sign out of one. */
@Injectable({ providedIn: 'root' })
export class SignOutOfTabs {
  private readonly auth = inject(AuthService);
  private readonly store = inject(StoreService);

  follow() {
    if (Capacitor.isNativePlatform()) return;
    // Safari delivers no messages to a page that it keeps for the Back button.
    document.addEventListener('visibilitychange', () => document.visibilityState === 'visible' && this.hear(null));
    if (!('BroadcastChannel' in globalThis)) return;
    const tabs = new BroadcastChannel(CHANNEL);
    this.store.onLogOut$.subscribe((why) => tabs.postMessage(why ?? null));
    tabs.onmessage = ({ data }) => this.hear(data as 'refused' | null);
  }

  private hear(why: 'refused' | null) {
    void this.leave(why).catch(() => undefined);
  }

  private async leave(why: 'refused' | null) {
    if (!this.store.authenticatedSubject.value) return;
    // A tab that was asleep may hear of the sign-out only after somebody has signed in again.
    if (await firstValueFrom(this.auth.getAuth0Token())) return;
    this.auth.handleAuth0Response(`${location.origin}?logout=${why ?? ''}`);
  }
}
