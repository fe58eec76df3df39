import { Subject } from 'rxjs';
import type { BrowserService } from '../app/platform/browser/browser-service';

/** The browser above the app, in which a test signs in at the identity provider as a traveller would. */
export class HostedLogin implements Pick<BrowserService, 'openPage' | 'openUrl' | 'close' | 'browserFinished$'> {
  private readonly closed = new Subject<void>();
  readonly browserFinished$ = this.closed.asObservable();
  /** The pages opened so far. */
  readonly pages: string[] = [];
  isOnline = true;
  isOpen = false;

  openPage = (url: string) => {
    // An iPhone shows one page, and refuses another above it.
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

  /** Fills in the login page opened last, and gives the link that leads back into the app. */
  async signIn(email = 'maya@tavro.example') {
    return this.follow({ method: 'POST', body: new URLSearchParams({ email, password: 'BlueSky-7' }) });
  }

  /** Lets the page opened last lead back into the app by itself, as the log-out page does. */
  async follow(request: RequestInit = {}) {
    const answer = await fetch(this.pages.at(-1)!.split('#')[0]!, { ...request, redirect: 'manual' });
    return answer.headers.get('Location')!;
  }
}
