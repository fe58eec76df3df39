/*
 * Passes reports to the phone's monitoring plugin once that has started. The start begins as the
 * service is created, and its outcome is one shared promise that each report waits for. Without a
 * key or the plugin, or after a failed start, that promise holds false and reports are dropped
 * silently.
 */
import { inject, Injectable } from '@angular/core';
import { Capacitor, registerPlugin } from '@capacitor/core';
import { NEW_RELIC_CONFIG } from '../../core/config/config-tokens';
import { AppErrorService } from './app-error-service';
import type { ReportAttributes } from './report';

interface MonitoringPlugin {
  start(settings: { appKey: string; agentConfiguration: Record<string, boolean | string> }): Promise<void>;
  recordError(report: { name: string; message: string; stack: string; isFatal: boolean; attributes: ReportAttributes }): Promise<void>;
}

const PLUGIN = 'NewRelicCapacitorPlugin';
const monitoring = registerPlugin<MonitoringPlugin>(PLUGIN);

const agentConfiguration = {
  analyticsEventEnabled: true,
  crashReportingEnabled: true,
  interactionTracingEnabled: true,
  networkRequestEnabled: true,
  networkErrorRequestEnabled: true,
  // Answers contain tokens, passports and boarding passes.
  httpResponseBodyCaptureEnabled: false,
  loggingEnabled: true,
  webViewInstrumentation: true,
  // Console lines may contain anything.
  sendConsoleEvents: false,
};

/** Reports errors to the phone's monitoring agent. */
@Injectable({ providedIn: 'root' })
export class NativeMonitoringErrorService extends AppErrorService {
  private readonly tokens = inject(NEW_RELIC_CONFIG);
  /**
   * Must stay below `tokens`, because startAgent reads that field at once, while this line runs.
   */
  private readonly started = this.startAgent();

  protected reportError({ name, message, stack = '' }: Error, attributes: ReportAttributes) {
    const report = { name, message, stack, isFatal: false, attributes };
    // Reports made during the start wait here instead of getting lost. Failures end here too,
    // since nobody awaits this promise and a rejection would go unhandled.
    void this.started.then((isThere) => (isThere ? monitoring.recordError(report) : undefined)).catch(() => undefined);
  }

  /** Resolves with false if the build has no agent, or no key for it. */
  private async startAgent() {
    // Any platform other than iOS takes the Android key.
    const appKey = Capacitor.getPlatform() === 'ios' ? this.tokens.iosToken : this.tokens.androidToken;
    const logLevel = this.kvqConfig.envName === 'production' ? 'ERROR' : 'AUDIT';
    if (!appKey || !Capacitor.isPluginAvailable(PLUGIN)) return false;
    return monitoring.start({ appKey, agentConfiguration: { ...agentConfiguration, logLevel } }).then(
      () => true,
      () => false,
    );
  }
}
