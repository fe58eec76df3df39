import type { Observable } from 'rxjs';

export interface BrowserOptions {
  /** Tell the airline's own site where in the app the traveller came from. */
  utmTags?: readonly { tag: string; value: string }[];
  /** The phone's own browser in place of the one inside the app. */
  useExternalBrowser?: boolean;
  presentationStyle?: 'popover' | 'fullscreen';
  /** The aircraft serves the page itself: it opens though the ground can't be reached. */
  isOnBoard?: boolean;
  /** The window's name, where there are windows. */
  target?: string;
}

/** Opens pages outside the app. Features ask for this class. */
export abstract class BrowserService {
  /** The traveller has closed the browser inside the app. */
  abstract readonly browserFinished$: Observable<void>;

  /** Resolves with whether the page is open. Without a network the offline page shows instead. */
  abstract openUrl(url: string, options?: BrowserOptions): Promise<boolean>;
  /** Closes the browser inside the app; one that is closed already is no failure. */
  abstract close(): Promise<void>;

  openPage(url: string, options?: BrowserOptions) {
    return this.openUrl(url, options);
  }
}
