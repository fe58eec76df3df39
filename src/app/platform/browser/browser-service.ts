import type { Observable } from 'rxjs';

export interface BrowserOptions {
  /** Tags that tell the airline's own site where in the app the traveller came from. */
  utmTags?: readonly { tag: string; value: string }[];
  /** Opens the phone's own browser instead of the one inside the app. */
  useExternalBrowser?: boolean;
  presentationStyle?: 'popover' | 'fullscreen';
  /** Whether the aircraft serves the page, so that it opens without a connection to the ground. */
  isOnBoard?: boolean;
  /** The name of the window, if the app runs in a browser. */
  target?: string;
  /** Another kind of address to allow, such as "tel:". A "javascript:" address could read the login. */
  scheme?: string;
}

/** Opens pages outside the app. Features inject this class. */
export abstract class BrowserService {
  /** Emits when the traveller has closed the browser inside the app. */
  abstract readonly browserFinished$: Observable<void>;

  /**
   * Resolves with whether the page is open. Without a network the offline page shows instead. Only web addresses open, so callers needn't
   * check what a partner has sent.
   */
  abstract openUrl(url: string, options?: BrowserOptions): Promise<boolean>;
  /** Closes the browser inside the app. Doesn't fail if it is already closed. */
  abstract close(): Promise<void>;

  openPage(url: string, options?: BrowserOptions) {
    return this.openUrl(url, options);
  }
}
