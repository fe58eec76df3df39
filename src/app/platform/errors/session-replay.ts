import { replayIntegration } from '@sentry/angular';
import { FILTERED, filterTexts } from './private-data';

/** Records what the page looked like, without texts, pictures or typed values. */
export function sessionReplay() {
  const replay = replayIntegration({
    maskAllText: true,
    maskAllInputs: true,
    blockAllMedia: true,
    networkCaptureBodies: false,
    // Descriptions may also identify a trip or a person.
    maskAttributes: ['title', 'placeholder', 'aria-label', 'alt', 'value'],
    beforeAddRecordingEvent: filterTexts,
  });
  // The recorder copies the addresses of the page and of its links without asking, and only its plugins can filter them.
  const withAddresses = { name: 'private-addresses', options: {}, eventProcessor: filterAddresses };
  Object.assign(replay['_recordingOptions'], { plugins: [withAddresses] });
  return replay;
}

interface RecordedNode {
  tagName?: string;
  attributes?: { href?: unknown };
  childNodes?: RecordedNode[];
}

/** A recording consists of the whole page, followed by what was added to it and which attributes changed. */
interface RecordedEvent {
  data?: { href?: string; node?: RecordedNode; adds?: { node?: RecordedNode }[]; attributes?: RecordedNode[] };
}

function filterAddresses<E extends RecordedEvent>(event: E): E {
  const { href, node, adds = [], attributes = [] } = event.data ?? {};
  [{ node }, ...adds].forEach((added) => added.node && maskLinks(added.node));
  attributes.forEach(maskAddress);
  return href ? filterTexts(event) : event;
}

/** Leaves the addresses of stylesheets and icons, because the recording needs them. */
function maskLinks(node: RecordedNode) {
  if (node.tagName === 'a') maskAddress(node);
  node.childNodes?.forEach(maskLinks);
}

function maskAddress({ attributes }: RecordedNode) {
  if (attributes?.href) attributes.href = FILTERED;
}
