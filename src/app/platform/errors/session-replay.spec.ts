// The reporter's package is loaded as it was published, which needs the compiler.
import '@angular/compiler';
import { sessionReplay } from './session-replay';

const ADDRESS = 'https://app.example/trip/AHEADX?lastName=Kline';
const link = () => ({ type: 2, tagName: 'a', attributes: { class: 'link', href: ADDRESS }, childNodes: [] });
/**
 * Puts the link two levels down, so the filter has to walk through childNodes to reach it.
 */
const inside = (child: object) => ({ type: 0, childNodes: [{ type: 2, tagName: 'main', attributes: {}, childNodes: [child] }] });

// The rows cover each place where filterRecorded looks: data.href, data.node, data.adds and
// data.attributes.
it.each([
  ['the address of the page', { type: 4, data: { href: ADDRESS, width: 390, height: 844 } }],
  ['a link on the page', { type: 2, data: { node: inside(link()), initialOffset: { top: 0, left: 0 } } }],
  ['a link that is added', { type: 3, data: { source: 0, adds: [{ parentId: 1, node: inside(link()) }], attributes: [] } }],
  ['a link that changes', { type: 3, data: { source: 0, adds: [], attributes: [{ id: 1, attributes: { href: ADDRESS } }] } }],
  ['a label', { type: 3, data: { source: 0, adds: [], attributes: [{ id: 1, attributes: { 'aria-valuetext': 'Seat of Kline' } }] } }],
])('records %s without the name in it', (_, event) => {
  const [plugin] = (sessionReplay()['_recordingOptions'] as { plugins: { eventProcessor: (event: object) => object }[] }).plugins;
  // Checked before the plugin runs, because filterRecorded changes the event in place. Without
  // this check, a row that never held the name would pass too.
  expect(JSON.stringify(event)).toContain('Kline');
  expect(JSON.stringify(plugin!.eventProcessor(event))).not.toContain('Kline');
});
