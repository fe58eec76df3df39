/*
 * Hands errors to the browser agent, whose code is loaded only after timeToReport resolves; errors
 * reported earlier wait on the same promise.
 */
import { inject, Injectable } from '@angular/core';
import { NEW_RELIC_CONFIG } from '../../core/config/config-tokens';
import { AppErrorService } from './app-error-service';
import { timeToReport } from './first-screen';
import type { ReportAttributes } from './report';

/** Reports errors to the browser's monitoring agent. */
@Injectable({ providedIn: 'root' })
export class WebMonitoringErrorService extends AppErrorService {
  private readonly settings = inject(NEW_RELIC_CONFIG);
  /**
   * Without a licence key nothing is loaded. A failed load or start resolves to undefined, so
   * later reports are dropped.
   */
  private readonly agent = this.settings.licenseKey
    ? timeToReport()
        .then(() => import('./monitoring-agent'))
        .then(({ startMonitoringAgent }) => startMonitoringAgent(this.settings, this.kvqConfig.version))
        .catch(() => undefined)
    : undefined;

  protected reportError(error: Error, attributes: ReportAttributes) {
    void this.agent?.then((notice) => notice?.(error, attributes));
  }
}
