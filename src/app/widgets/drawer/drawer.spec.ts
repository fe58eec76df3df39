import type { Type } from '@angular/core';
import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { GestureConfig, GestureDetail } from '@ionic/angular';
import { GestureController } from '@ionic/angular/gesture-controller';
import { AppDrawer } from './app-drawer';
import type { BottomSheet } from './bottom-sheet';
import { SharedDrawer } from './shared-drawer';

let gesture: GestureConfig;

beforeEach(() => {
  const gestures: Pick<GestureController, 'create'> = {
    create: (config) => {
      gesture = config;
      return { enable: vi.fn(), destroy: vi.fn() };
    },
  };
  TestBed.configureTestingModule({ providers: [{ provide: GestureController, useValue: gestures }] });
});

async function show<T extends BottomSheet>(type: Type<T>, { minHeight = 48, firstStops = [200, 400], isShading = true } = {}) {
  const stops = signal(firstStops);
  const events: string[] = [];
  const fixture = TestBed.createComponent(type, {
    bindings: [
      inputBinding('stopPointsPixels', stops),
      inputBinding('minHeight', () => minHeight),
      inputBinding('disableBackground', () => isShading),
      outputBinding<number>('openDrawerEvent', (stop) => events.push(`open ${stop}`)),
      outputBinding<number>('closeDrawerEvent', (stop) => events.push(`close ${stop}`)),
    ],
  });
  await fixture.whenStable();
  const root = document.body.appendChild(fixture.nativeElement as HTMLElement);
  const panel = root.querySelector<HTMLElement>('.panel')!;
  const height = () => Math.max(minHeight, Math.min(parseFloat(panel.style.height), stops().at(-1)!));
  Object.defineProperty(panel, 'offsetHeight', { get: height });
  /** Moves the finger up by this many pixels, or down if the number is negative. */
  const drag = async (up: number, velocity = 0.1) => {
    const detail = { currentY: 10, deltaY: -up, velocityY: -Math.sign(up) * velocity } as GestureDetail;
    gesture.canStart!(detail);
    gesture.onStart!(detail);
    gesture.onMove!(detail);
    await fixture.whenStable();
    gesture.onEnd!(detail);
    await fixture.whenStable();
  };
  const isShaded = () => !!root.querySelector('.covers-page');
  return { fixture, drawer: fixture.componentInstance, root, panel, stops, events, height, drag, isShaded };
}

it.each([
  { name: 'slowly to the nearer stop', drags: [[260, 0.1]], rests: 400, events: ['open 1'] },
  { name: 'slowly half-way, to the lower stop', drags: [[252, 0.1]], rests: 200, events: ['open 0'] },
  { name: 'swiftly up, to the next stop above', drags: [[10, 2]], rests: 200, events: ['open 0'] },
  {
    name: 'swiftly down from the top, past the lower stop',
    drags: [
      [352, 0.1],
      [-20, 2],
    ],
    rests: 48,
    events: ['open 1', 'close 0'],
  },
  {
    name: 'swiftly up from the top, where it stays',
    drags: [
      [352, 0.1],
      [20, 2],
    ],
    rests: 400,
    events: ['open 1', 'open 1'],
  },
  {
    name: 'slowly down a little, and back',
    drags: [
      [152, 0.1],
      [-40, 0.1],
    ],
    rests: 200,
    events: ['open 0', 'open 0'],
  },
])('follows the finger: $name', async ({ drags, rests, events }) => {
  for (const type of [AppDrawer, SharedDrawer]) {
    const shown = await show<BottomSheet>(type);
    for (const [up, velocity] of drags) await shown.drag(up!, velocity);
    expect(shown.height()).toBe(rests);
    expect(shown.events).toEqual(events);
    expect(shown.isShaded()).toBe(rests > 48);
  }
});

it('works with the keyboard alone: the handle opens it, it takes the focus, and Escape closes it and returns the focus', async () => {
  const { fixture, root, panel, height, events } = await show(AppDrawer);
  const handle = root.querySelector<HTMLElement>('#ti-open-drawer')!;
  handle.focus();
  handle.click();
  await fixture.whenStable();
  expect(height()).toBe(200);
  expect(document.activeElement).toBe(panel);
  handle.click();
  await fixture.whenStable();
  expect(height()).toBe(400);

  panel.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true }));
  await fixture.whenStable();
  expect(height()).toBe(48);
  expect(document.activeElement).toBe(handle);
  expect(events).toEqual(['open 0', 'open 1', 'close 0']);
});

it("closes without a drag, even if it doesn't block the page behind it", async () => {
  const { fixture, root, height } = await show(AppDrawer, { minHeight: 0, firstStops: [211], isShading: false });
  const handle = root.querySelector<HTMLElement>('#ti-open-drawer')!;
  for (const close of [
    () => handle.click(),
    () => document.body.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true })),
  ]) {
    fixture.componentInstance.openDrawer();
    await fixture.whenStable();
    expect(height()).toBe(211);
    close();
    await fixture.whenStable();
    expect(height()).toBe(0);
  }
});

it('keeps the keyboard focus inside while it covers the page', async () => {
  vi.spyOn(HTMLElement.prototype, 'offsetWidth', 'get').mockReturnValue(100);
  const { fixture, drawer, root } = await show(SharedDrawer, { minHeight: 0 });
  // The elements that Tab reaches before the drawer's first button and after its last one.
  const edges = () => [root.firstElementChild, root.lastElementChild] as HTMLElement[];
  expect(edges().map(({ tabIndex }) => tabIndex)).toEqual([-1, -1]);
  drawer.openDrawer();
  await fixture.whenStable();
  expect(edges().map(({ tabIndex }) => tabIndex)).toEqual([0, 0]);
  const led = edges().map((edge) => {
    edge.focus();
    return document.activeElement?.id;
  });
  expect(led).toEqual(['ti-open-drawer', 'ti-close-drawer']);
});

it('opens when its list of stops really changes, but only as an `AppDrawer`', async () => {
  for (const [type, expected] of [
    [AppDrawer, ['open 0']],
    [SharedDrawer, []],
  ] as const) {
    const { fixture, stops, events } = await show<BottomSheet>(type);
    stops.set([200, 400]);
    await fixture.whenStable();
    expect(events).toEqual([]);
    stops.set([300]);
    await fixture.whenStable();
    expect(events).toEqual(expected);
  }
});

it('reports that it has closed, unless it is opened again in the meantime', async () => {
  const { drawer, root } = await show(SharedDrawer, { minHeight: 0 });
  const closed = vi.fn();
  drawer.onDidClose.subscribe(closed);
  vi.useFakeTimers();
  drawer.openDrawer();
  expect(document.body.classList).toContain('overflow-hidden');
  drawer.closeDrawer();
  vi.advanceTimersByTime(300);
  drawer.openDrawer();
  vi.advanceTimersByTime(1000);
  expect(closed).not.toHaveBeenCalled();
  root.querySelector<HTMLElement>('.shade')!.click();
  vi.advanceTimersByTime(400);
  expect(closed).toHaveBeenCalledTimes(1);
  expect(document.body.classList).not.toContain('overflow-hidden');
});
