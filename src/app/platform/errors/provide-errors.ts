import type { Provider } from '@angular/core';
import { ErrorHandler } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { ErrorService } from './error-service';
import { GlobalErrorHandler } from './global-error-handler';
import { NativeMonitoringErrorService } from './native-monitoring-error-service';
import { WebMonitoringErrorService } from './web-monitoring-error-service';

/** Sends all errors of the app to the monitoring agent of the phone or the browser. */
export const provideErrors = (): Provider[] => [
  { provide: ErrorHandler, useExisting: GlobalErrorHandler },
  { provide: ErrorService, useExisting: Capacitor.isNativePlatform() ? NativeMonitoringErrorService : WebMonitoringErrorService },
];
