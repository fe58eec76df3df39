import { Injectable, signal } from '@angular/core';
import { BehaviorSubject, ReplaySubject } from 'rxjs';

/** Why a page could not be loaded, for the traveller, and where that was. */
export interface LoadingError {
  userMessage: string;
  route?: string;
}

/** Covers the whole page while something must be loaded before it makes sense. */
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

  /** What the traveller reads meanwhile. */
  get loadingText() {
    return this.text();
  }

  set loadingText(value: string) {
    this.text.set(value);
  }

  /** Tells the traveller, who is led back to where the route belongs, and ends the caller's work with an error. */
  processLoadingError(message: string, userMessage: string, route?: string): never {
    this.loadingErrorSubject.next({ userMessage, route });
    throw new Error(message);
  }
}
