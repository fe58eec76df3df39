import { replayIntegration } from '@sentry/angular';
import { filterTexts } from './private-data';

/** Records what the page looked like, without texts, pictures or typed values. */
export function sessionReplay() {
  const replay = replayIntegration({
    maskAllText: true,
    maskAllInputs: true,
    blockAllMedia: true,
    networkCaptureBodies: false,
    // Links and descriptions may also identify a trip or a person.
    maskAttributes: ['title', 'placeholder', 'aria-label', 'alt', 'href', 'value'],
    beforeAddRecordingEvent: filterTexts,
  });
  // The recorder adds the page's address itself, and only its plugins can filter that.
  const withAddress = { name: 'private-addresses', options: {}, eventProcessor: filterAddress };
  Object.assign(replay['_recordingOptions'], { plugins: [withAddress] });
  return replay;
}

const filterAddress = <E extends { data?: object }>(event: E): E => ('href' in (event.data ?? {}) ? filterTexts(event) : event);
