/*
 * Sends made-up touch events through the document and records which way back the swipe handler
 * takes. The listeners are registered once and share `done`: a click adds the class of its target,
 * a `backbutton` event adds 'phone'. Each test starts with an empty list and a fresh page.
 */
import { goBackBySwipe } from './go-back-by-swipe';

type Place = readonly [x: number, y: number];

let done: string[] = [];

beforeAll(() => {
  goBackBySwipe();
  document.addEventListener('backbutton', () => done.push('phone'));
  document.addEventListener('click', ({ target }) => done.push((target as Element).className));
});

beforeEach(() => {
  done = [];
  // The hidden page comes first and has a Back button too, so pressing simply the first match
  // would record 'left'.
  document.body.innerHTML = `
    <div class="ion-page-hidden"><button class="left" aria-label="Back"></button></div>
    <div><button class="shown" aria-label="Back"></button><div class="row"><p></p></div></div>`;
});

afterEach(() => (document.body.innerHTML = ''));

const fingerAt = ([clientX, clientY]: Place) => ({ clientX, clientY });
const send = (type: string, touches: object[], target: Element) =>
  target.dispatchEvent(Object.assign(new Event(type, { bubbles: true }), { touches, changedTouches: touches }));

function swipe(from: Place, to: Place, target: Element = document.body) {
  const finger = fingerAt(from);
  send('touchstart', [finger], target);
  // An iPhone may move this object along with the finger.
  Object.assign(finger, fingerAt(to));
  send('touchend', [finger], target);
}

// The numbers sit at the limits. The first case goes 80 right and 40 down, which is just enough. A
// start at 31 is outside the edge, 79 is too short, and 100 right with 51 down fails because 100
// is less than 2 × 51.
it.each<[string, Place, Place, string[]]>([
  ['presses Back on the page in view', [30, 300], [110, 340], ['shown']],
  ['ignores a finger that begins farther from the edge', [31, 300], [300, 300], []],
  ['ignores a short way', [10, 300], [89, 300], []],
  ['ignores a finger that scrolls the page', [10, 300], [110, 249], []],
])('%s', (_, from, to, expected) => {
  swipe(from, to);
  expect(done).toEqual(expected);
});

it('ignores two fingers', () => {
  const [first, second] = [fingerAt([10, 300]), fingerAt([200, 300])];
  send('touchstart', [first], document.body);
  // The second finger makes the handler forget the start, so the touchend has nothing to measure.
  send('touchstart', [first, second], document.body);
  send('touchend', [second], document.body);
  expect(done).toEqual([]);
});

it('ignores a finger that scrolls a row back', () => {
  const row = document.querySelector('.row')!;
  // The finger touches the paragraph, so the scrolled row must be found among its parents.
  row.scrollLeft = 40;
  swipe([10, 300], [200, 300], row.firstElementChild!);
  expect(done).toEqual([]);
  row.scrollLeft = 0;
  swipe([10, 300], [200, 300], row.firstElementChild!);
  expect(done).toEqual(['shown']);
});

it('closes what covers the page instead of leaving it', () => {
  document.body.insertAdjacentHTML('beforeend', '<cdk-dialog-container></cdk-dialog-container>');
  swipe([10, 300], [200, 300]);
  expect(done).toEqual(['phone']);
});
