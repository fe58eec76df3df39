import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { Subject } from 'rxjs';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import type { ErrorContext, MessageLevel } from './report';

/** Receives every failure that the app notices. */
export abstract class ErrorService {
  protected readonly kvqConfig = inject(KVQ_CONFIG);
  protected readonly errorSubject = new Subject<Error>();
  /** Errors whose message is a code from the catalogue. The traveller sees the text for it. */
  readonly error$: Observable<Error> = this.errorSubject.asObservable();
  production = false;
  devOrStaging = false;

  initialize() {
    const { envName } = this.kvqConfig;
    this.production = envName === 'production';
    this.devOrStaging = envName === 'staging' || envName === 'development';
  }

  /** Reports an error. If its message is a code from the catalogue, the traveller is informed too. Never fails. */
  abstract processError(error?: unknown, context?: ErrorContext): void;

  /** Shows the traveller the catalogue's text for a failure that has already been reported. */
  tell(code: string) {
    this.errorSubject.next(new Error(code));
  }

  /** Sends the crash reporter a message that isn't an error. Private values are hidden first. */
  abstract reportMessage(text: string, level: MessageLevel, fields: Record<string, unknown>): void;
}
