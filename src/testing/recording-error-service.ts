import { AppErrorService } from '../app/platform/errors/app-error-service';
import type { ReportAttributes } from '../app/platform/errors/report';

/** An error that was sent to monitoring. */
export interface Report {
  message: string;
  stack?: string;
  attributes: ReportAttributes;
}

/** The app's own error service, with a list in place of monitoring. */
export class RecordingErrorService extends AppErrorService {
  constructor(private readonly reports: Report[]) {
    super();
  }

  protected reportError({ message, stack }: Error, attributes: ReportAttributes) {
    this.reports.push({ message, stack, attributes });
  }

  protected override logErrorInDevelopment() {
    // Logs nothing, because tests cause errors on purpose all the time.
  }
}
