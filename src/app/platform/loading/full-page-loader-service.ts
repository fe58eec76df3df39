import { Injectable, signal } from '@angular/core';
import { BehaviorSubject, ReplaySubject } from 'rxjs';

/** The message for the traveller when a page could not be loaded. */
export interface LoadingError {
  userMessage: string;
  /** The route that the message belongs to. */
  route?: string;
  /** Where the traveller continues instead of at the start of the route's tab. Replaces the page that could not be loaded. */
  address?: string;
  /** Whether the address is the step before this page in the browser's history. Asked once the page has opened. */
  isStepBefore?: () => boolean;
}

/** Covers the whole page until the data that it can't do without has loaded. */
@Injectable({ providedIn: 'root' })
export class FullPageLoaderService {
  private readonly loadingSubject = new BehaviorSubject(false);
  readonly loading$ = this.loadingSubject.asObservable();
  private readonly loadingErrorSubject = new ReplaySubject<LoadingError>(1);
  readonly loadingError$ = this.loadingErrorSubject.asObservable();
  private readonly text = signal('');

  get loading() {
    return this.loadingSubject.value;
  }

  set loading(value: boolean) {
    this.loadingSubject.next(value);
  }

  /** The text that the traveller sees in the meantime. */
  get loadingText() {
    return this.text();
  }

  set loadingText(value: string) {
    this.text.set(value);
  }

  /** Informs the traveller, takes them back to where the route belongs, and stops the caller with an error. */
  processLoadingError(message: string, userMessage: string, route?: string, address?: string, isStepBefore?: () => boolean): never {
    this.loadingErrorSubject.next({ userMessage, route, address, isStepBefore });
    throw new Error(message);
  }
}
