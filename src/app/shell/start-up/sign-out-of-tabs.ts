import { inject, Injectable } from '@angular/core';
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
    if (!('BroadcastChannel' in globalThis)) return;
    const tabs = new BroadcastChannel(CHANNEL);
    this.store.onLogOut$.subscribe((why) => tabs.postMessage(why ?? null));
    tabs.onmessage = ({ data }) => void this.leave(data as 'refused' | null).catch(() => undefined);
  }

  private async leave(why: 'refused' | null) {
    if (!this.store.authenticatedSubject.value) return;
    // A tab that was asleep may hear of the sign-out only after somebody has signed in again.
    if (await firstValueFrom(this.auth.getAuth0Token())) return;
    this.auth.handleAuth0Response(`${location.origin}?logout=${why ?? ''}`);
  }
}
