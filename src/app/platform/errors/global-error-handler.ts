import type { ErrorHandler } from '@angular/core';
import { inject, Injectable, Injector } from '@angular/core';
import { ErrorService } from './error-service';

/** Reports errors that nothing else has caught. */
@Injectable({ providedIn: 'root' })
export class GlobalErrorHandler implements ErrorHandler {
  private readonly injector = inject(Injector);

  handleError(error: unknown) {
    // Injected at each call, because this handler exists before the services do.
    this.injector.get(ErrorService).processError(error);
  }
}
