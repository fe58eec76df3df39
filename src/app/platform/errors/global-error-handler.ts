import type { ErrorHandler } from '@angular/core';
import { inject, Injectable, Injector } from '@angular/core';
import { ErrorService } from './error-service';

/** Reports what nobody else caught. */
@Injectable({ providedIn: 'root' })
export class GlobalErrorHandler implements ErrorHandler {
  private readonly injector = inject(Injector);

  handleError(error: unknown) {
    // Looked up at each call: this handler is there before the services are.
    this.injector.get(ErrorService).processError(error);
  }
}
