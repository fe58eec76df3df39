import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import { Subject } from 'rxjs';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import type { ErrorContext, MessageLevel } from './report';

/** Takes every failure that the app notices. */
export abstract class ErrorService {
  protected readonly kvqConfig = inject(KVQ_CONFIG);
  protected readonly errorSubject = new Subject<Error>();
  /** Errors whose message is a code of the catalogue: the traveller is told its text. */
  readonly error$: Observable<Error> = this.errorSubject.asObservable();
  production = false;
  devOrStaging = false;

  initialize() {
    const { envName } = this.kvqConfig;
    this.production = envName === 'production';
    this.devOrStaging = envName === 'staging' || envName === 'development';
  }

  /** Reports an error. To tell the traveller too, its message is a code of the catalogue. It never fails. */
  abstract processError(error?: unknown, context?: ErrorContext): void;

  /** Tells the crash reporter of something that is no error. What is private in the fields stays here. */
  abstract reportMessage(text: string, level: MessageLevel, fields: Record<string, unknown>): void;
}
