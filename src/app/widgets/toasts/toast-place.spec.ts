import { keepToastsInPlace, toastOffset } from './toast-place';

const tabs = { tag: 'ion-tab-bar', top: 700, bottom: 768 };
/** A dialog's card with its buttons. */
const dialog = (top: number, buttons: number) => [
  { within: 'shared-base-modal', kind: 'frame', top, bottom: 768 },
  { kind: 'toasts-above', top: buttons, bottom: 744 },
];
const bookFlights = { kind: 'kit-button-primary kit-button-xl', top: 640, bottom: 692 };

/** Shows the toasts and these elements in jsdom's window, which is 768 px high. */
function show(...elements: { tag?: string; within?: string; kind?: string; top: number; bottom: number }[]) {
  const toasts = Object.assign(document.createElement('div'), { className: 'toast-container' });
  Object.defineProperty(toasts, 'clientHeight', { value: 60 });
  const shown = elements.map(({ tag = 'button', within = 'div', kind = '', top, bottom }) => {
    const element = Object.assign(document.createElement(tag), { className: kind });
    element.style.position = 'fixed';
    element.getBoundingClientRect = () => new DOMRect(0, top, 390, bottom - top);
    const place = document.createElement(within);
    place.append(element);
    return place;
  });
  document.body.append(toasts, ...shown);
  return () => [toasts, ...shown].forEach((element) => element.remove());
}

it.each([
  ['the tabs', [tabs], 700],
  ['the page’s last button', [tabs, bookFlights], 640],
  [
    'an outlined button that they would reach otherwise',
    [tabs, bookFlights, { kind: 'kit-button-secondary kit-button-xl', top: 530, bottom: 582 }],
    530,
  ],
  ['no button that is further up', [tabs, bookFlights, { kind: 'kit-button-secondary kit-button-xl', top: 400, bottom: 452 }], 640],
  [
    'no list of flights',
    [tabs, ...[640, 520, 400, 280, 160].map((top) => ({ kind: 'kit-button-primary kit-button-lg', top, bottom: top + 44 }))],
    700,
  ],
  ['a dialog’s text', dialog(240, 632), 240],
  ['only the buttons of a dialog that fills the screen', dialog(0, 632), 632],
  [
    'a button in the form of such a dialog',
    [
      { within: 'shared-base-modal', kind: 'frame', top: 0, bottom: 752 },
      { kind: 'kit-button-primary kit-button-xl', top: 676, bottom: 728 },
    ],
    676,
  ],
  ['no small button in the page', [tabs, { kind: 'kit-button-secondary kit-button-sm', top: 650, bottom: 680 }], 700],
])('places the toasts above %s', (_, elements, end) => {
  const hide = show(...elements);
  expect(toastOffset(document)).toBe(innerHeight - end + 12);
  hide();
});

it('moves the toasts off the buttons of a dialog as soon as it takes the focus', () => {
  const stop = keepToastsInPlace(document);
  const hide = show(...dialog(0, 632));
  document.querySelector('button')!.focus();
  expect(document.documentElement.style.getPropertyValue('--toast-offset')).toBe(`${innerHeight - 632 + 12}px`);
  hide();
  stop();
});
