import { Subject } from 'rxjs';
import type { BrowserService } from '../app/platform/browser/browser-service';

/** The browser on top of the app, in which a test logs in at the identity provider as a traveller would. */
export class LoginBrowser implements Pick<BrowserService, 'openPage' | 'openUrl' | 'close' | 'browserFinished$'> {
  private readonly closed = new Subject<void>();
  readonly browserFinished$ = this.closed.asObservable();
  /** The pages opened so far. */
  readonly pages: string[] = [];
  isOnline = true;
  isOpen = false;
  /** By which the provider recognises whoever has logged in. */
  private cookie = '';

  openPage = (url: string) => {
    // An iPhone shows only one page, and refuses to open another on top of it.
    if (this.isOpen) return Promise.reject(new Error('Unable to display URL'));
    if (this.isOnline) this.pages.push(url);
    this.isOpen = this.isOnline;
    return Promise.resolve(this.isOnline);
  };
  openUrl = this.openPage;
  close = () => {
    this.isOpen = false;
    return Promise.resolve();
  };

  /** The traveller closes the browser. */
  finish() {
    this.isOpen = false;
    this.closed.next();
  }

  /** Fills in the last opened login page, and returns the link that leads back into the app. */
  async signIn(email = 'maya@tavro.example') {
    return this.follow({ method: 'POST', body: new URLSearchParams({ email, password: 'BlueSky-7' }) });
  }

  /**
   * Loads the last opened page, and returns the link that leads back into the app. The log-out page needs no more than that, and a login page
   * only if the provider remembers somebody. Otherwise it returns null.
   */
  async follow(request: RequestInit = {}) {
    const answer = await fetch(this.pages.at(-1)!.split('#')[0]!, { ...request, headers: { Cookie: this.cookie }, redirect: 'manual' });
    this.cookie = answer.headers.get('Set-Cookie') ?? this.cookie;
    return answer.headers.get('Location')!;
  }
}
