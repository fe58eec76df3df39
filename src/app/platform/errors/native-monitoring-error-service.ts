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
  // Answers carry tokens, passports and boarding passes.
  httpResponseBodyCaptureEnabled: false,
  loggingEnabled: true,
  webViewInstrumentation: true,
  sendConsoleEvents: true,
};

/** Reports to the monitoring agent of a phone. */
@Injectable({ providedIn: 'root' })
export class NativeMonitoringErrorService extends AppErrorService {
  private readonly tokens = inject(NEW_RELIC_CONFIG);
  private readonly started = this.startAgent();

  protected reportError({ name, message, stack = '' }: Error, attributes: ReportAttributes) {
    const report = { name, message, stack, isFatal: false, attributes };
    void this.started.then((isThere) => (isThere ? monitoring.recordError(report) : undefined)).catch(() => undefined);
  }

  /** A build without the agent, or without a key for it, has nowhere to report to. */
  private async startAgent() {
    const appKey = Capacitor.getPlatform() === 'ios' ? this.tokens.iosToken : this.tokens.androidToken;
    const logLevel = this.kvqConfig.envName === 'production' ? 'ERROR' : 'AUDIT';
    if (!appKey || !Capacitor.isPluginAvailable(PLUGIN)) return false;
    return monitoring.start({ appKey, agentConfiguration: { ...agentConfiguration, logLevel } }).then(
      () => true,
      () => false,
    );
  }
}
