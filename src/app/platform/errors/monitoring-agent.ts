import { JSErrors } from '@newrelic/browser-agent/features/jserrors';
import { Agent } from '@newrelic/browser-agent/loaders/agent';
import type { Environment } from '../../core/config/environment';
import { PRIVATE_PART } from './private-data';
import type { ReportAttributes } from './report';

/** Starts the browser's monitoring agent and returns the function that sends it an error. */
export function startMonitoringAgent(settings: Environment['newRelicConfig'], version: string) {
  const { accountID, applicationID, licenseKey, beacon } = settings;
  const agent = new Agent({
    init: {
      distributed_tracing: { enabled: true },
      privacy: { cookies_enabled: true },
      ajax: { deny_list: [beacon] },
      ssl: location.protocol !== 'http:',
      // The agent adds the page's address itself.
      obfuscate: [{ regex: PRIVATE_PART, replacement: '*' }],
    },
    info: { beacon, errorBeacon: beacon, licenseKey, applicationID, sa: 1 },
    loader_config: { accountID, trustKey: accountID, agentID: applicationID, licenseKey, applicationID },
    features: [JSErrors],
  });
  agent.setApplicationVersion(version);
  // The agent also catches uncaught errors itself, unfiltered. Only reports that have passed the app's filters may be sent.
  const reports = new WeakSet<Error>();
  agent.setErrorHandler((error) => !reports.has(error as Error));
  return (error: Error, attributes: ReportAttributes) => {
    reports.add(error);
    agent.noticeError(error, attributes);
  };
}
