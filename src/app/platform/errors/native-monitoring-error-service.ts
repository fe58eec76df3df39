import { Injectable } from '@angular/core';
import { registerPlugin } from '@capacitor/core';
import { AppErrorService } from './app-error-service';
import type { ReportAttributes } from './report';

interface MonitoringPlugin {
  recordError(report: { name: string; message: string; stack: string; isFatal: boolean; attributes: ReportAttributes }): Promise<void>;
}

const monitoring = registerPlugin<MonitoringPlugin>('NewRelicCapacitorPlugin');

/** Reports to the monitoring agent of a phone. */
@Injectable({ providedIn: 'root' })
export class NativeMonitoringErrorService extends AppErrorService {
  protected reportError({ name, message, stack = '' }: Error, attributes: ReportAttributes) {
    // A build without the agent has nowhere to report to.
    monitoring.recordError({ name, message, stack, isFatal: false, attributes }).catch(() => undefined);
  }
}
