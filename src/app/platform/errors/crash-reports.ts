// Only this file and session-replay.ts import the crash reporter, because an `import()` of the whole package would load five times as much.
import type { Injector } from '@angular/core';
import { Router } from '@angular/router';
import type { Event } from '@sentry/angular';
import {
  breadcrumbsIntegration,
  browserTracingIntegration,
  captureException,
  captureMessage,
  feedbackAsyncIntegration,
  init,
} from '@sentry/angular';
import type { KvqConfig } from '../../core/config/environment';
import { FeatureFlagService } from '../flags/feature-flag-service';
import type { TaggedEvent } from './event-tags';
import { tagExperiments, tagRoute } from './event-tags';
import { reportableEvent, reportableTexts } from './private-data';
import type { MessageLevel, ReportAttributes } from './report';

/** Waits with the recorder, so that it doesn't slow down the traveller's first steps. */
const REPLAY_DELAY_MILLIS = 10_000;

/** Starts the crash reporter and returns the functions that send it something. */
export function startCrashReports(dsn: string, { envName, version }: KvqConfig, injector: Injector) {
  const tag = <E extends TaggedEvent>(event: E) =>
    tagExperiments(tagRoute(event, injector.get(Router)), injector.get(FeatureFlagService).growthbook);
  const client = init({
    dsn,
    environment: envName,
    release: version,
    tracesSampleRate: 0.1,
    // Other hosts refuse requests with unknown headers.
    tracePropagationTargets: [],
    replaysSessionSampleRate: 0.01,
    replaysOnErrorSampleRate: 1,
    integrations: (defaults) => [
      // Uncaught errors arrive through the app's own handler. The reporter's handler would send them a second time.
      ...defaults.filter(({ name }) => name !== 'GlobalHandlers'),
      // Console lines may contain anything. The names of the elements around a pressed one help to find it.
      breadcrumbsIntegration({ console: false, dom: { maxStringLength: 400 } }),
      browserTracingIntegration(),
      feedbackAsyncIntegration({ autoInject: false }),
    ],
    // The pages, requests and presses that led to an error are sent with it.
    beforeBreadcrumb: reportableTexts,
    // Some measurements are sent on their own.
    beforeSendSpan: reportableTexts,
    beforeSend: tag,
    beforeSendTransaction: tag,
  });
  client?.addEventProcessor(reportableEvent);
  setTimeout(
    () => void import('./session-replay').then(({ sessionReplay }) => client?.addIntegration(sessionReplay())),
    REPLAY_DELAY_MILLIS,
  );
  return {
    sendError: captureException,
    sendMessage: (text: string, level: MessageLevel, fields: ReportAttributes) =>
      captureMessage(text, (scope) => scope.setLevel(level).setExtras(fields).addEventProcessor(withoutTrail)),
  };
}

/** The page's address and the steps that led there help to explain an error. In other messages they would only reveal whose trip it was. */
const withoutTrail = (event: Event): Event => ({ ...event, request: undefined, breadcrumbs: undefined });
