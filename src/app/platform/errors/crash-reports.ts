// The only file that names the crash reporter: an `import()` of the whole package would load five times as much.
import { captureException, init } from '@sentry/angular';
import type { KvqConfig } from '../../core/config/environment';
import { filterSensitiveText } from './private-data';

/** Starts the crash reporter and gives the way to send it an error. */
export function startCrashReports(dsn: string, { envName, version }: KvqConfig) {
  init({
    dsn,
    environment: envName,
    release: version,
    // Uncaught errors come through the app's own handler; the reporter's would send them a second time.
    integrations: (defaults) => defaults.filter(({ name }) => name !== 'GlobalHandlers'),
    // Pages, requests and console lines that led to the error come along.
    beforeBreadcrumb: filterTexts,
    beforeSend: filterTexts,
  });
  return (error: Error) => void captureException(error);
}

const filterTexts = <T>(value: T) =>
  JSON.parse(JSON.stringify(value, (_, each: unknown) => (typeof each === 'string' ? filterSensitiveText(each) : each))) as T;
