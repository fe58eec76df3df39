import { replayIntegration } from '@sentry/angular';
import { reportableAttributes, reportableText, reportableTexts } from './private-data';

/** Records what the page looked like, without texts, pictures or typed values. */
export function sessionReplay() {
  const replay = replayIntegration({
    maskAllText: true,
    maskAllInputs: true,
    blockAllMedia: true,
    networkCaptureBodies: false,
    // Descriptions may also identify a trip or a person.
    maskAttributes: ['title', 'placeholder', 'aria-label', 'alt', 'value'],
    beforeAddRecordingEvent: reportableTexts,
  });
  // The recorder copies the page's address and most attributes without asking, and only its plugins can filter them.
  const filter = { name: 'private-data', options: {}, eventProcessor: filterRecorded };
  Object.assign(replay['_recordingOptions'], { plugins: [filter] });
  return replay;
}

interface RecordedNode {
  tagName?: string;
  attributes?: Record<string, unknown>;
  childNodes?: RecordedNode[];
}

/** A recording consists of the whole page, followed by what was added to it and which attributes changed. */
interface RecordedEvent {
  data?: { href?: string; node?: RecordedNode; adds?: { node?: RecordedNode }[]; attributes?: RecordedNode[] };
}

function filterRecorded<E extends RecordedEvent>(event: E): E {
  const { data } = event;
  if (data?.href) data.href = reportableText(data.href);
  [data?.node, ...(data?.adds ?? []).map(({ node }) => node), ...(data?.attributes ?? [])].forEach(filterNode);
  return event;
}

function filterNode(node: RecordedNode | undefined) {
  const { attributes, tagName, childNodes = [] } = node ?? {};
  if (node && attributes) {
    node.attributes = reportableAttributes(attributes);
    // The recording needs the addresses of stylesheets.
    if (tagName === 'link' && typeof attributes['href'] === 'string') node.attributes['href'] = reportableText(attributes['href']);
  }
  childNodes.forEach(filterNode);
}
