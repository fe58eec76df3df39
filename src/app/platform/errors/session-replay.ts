import { replayIntegration } from '@sentry/angular';
import { filterTexts } from './private-data';

/** Records what the page looked like, without a text, a picture or anything that was typed. */
export function sessionReplay() {
  const replay = replayIntegration({
    maskAllText: true,
    maskAllInputs: true,
    blockAllMedia: true,
    networkCaptureBodies: false,
    // Links and descriptions may name a trip or a person too.
    maskAttributes: ['title', 'placeholder', 'aria-label', 'alt', 'href', 'value'],
    beforeAddRecordingEvent: filterTexts,
  });
  // The recorder notes the page's address by itself, and only its plugins see that.
  const withAddress = { name: 'private-addresses', options: {}, eventProcessor: filterAddress };
  Object.assign(replay['_recordingOptions'], { plugins: [withAddress] });
  return replay;
}

const filterAddress = <E extends { data?: object }>(event: E): E => ('href' in (event.data ?? {}) ? filterTexts(event) : event);
