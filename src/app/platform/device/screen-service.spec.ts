/*
 * Drives the screen service with fake timers and a fake plugin that records each level it is
 * given. The tests compare these levels with the ramps expected for a fixed, an interrupted and an
 * automatic brightness.
 */
import { TestBed } from '@angular/core/testing';
import { Capacitor } from '@capacitor/core';
import { NativePlugins } from './native-plugins';
import { ScreenService } from './screen-service';

function start(brightness: number) {
  vi.useFakeTimers();
  // Without this, `startRamp` would return before it reads a level.
  vi.spyOn(Capacitor, 'isPluginAvailable').mockReturnValue(true);
  const levels: number[] = [];
  const ScreenBrightness = {
    // Answers with the last level set, as a phone would, so a second ramp starts where the first
    // one ended.
    getBrightness: () => Promise.resolve({ brightness: levels.at(-1) ?? brightness }),
    setBrightness: (options: { brightness: number }) => Promise.resolve(void levels.push(options.brightness)),
  };
  const plugins = { screenBrightness: () => Promise.resolve({ ScreenBrightness }) };
  TestBed.configureTestingModule({ providers: [{ provide: NativePlugins, useValue: plugins }] });
  return { levels, screen: TestBed.inject(ScreenService) };
}

afterEach(() => vi.restoreAllMocks());

it('brightens in small steps, and returns to the traveller’s own level', async () => {
  const { levels, screen } = start(0.42);
  screen.dimScreen();
  await vi.advanceTimersByTimeAsync(500);
  // Nothing was brightened yet, so `isRaised` is false and dimming writes no level.
  expect(levels).toEqual([]);
  screen.brightenScreen();
  await vi.advanceTimersByTimeAsync(500);
  // Eleven steps of 0.05 lead from 0.42 to 0.97. The next would be 1.02, so the ramp ends at
  // exactly 1.
  expect(levels).toEqual([0.47, 0.52, 0.57, 0.62, 0.67, 0.72, 0.77, 0.82, 0.87, 0.92, 0.97, 1]);
  // Keeps the final 1, because the fake reads its current level from this list.
  levels.splice(0, 11);
  screen.dimScreen();
  await vi.advanceTimersByTimeAsync(500);
  // After 0.45 a full step would give 0.4, below the traveller's 0.42, so the last step is
  // shorter.
  expect(levels).toEqual([1, 0.95, 0.9, 0.85, 0.8, 0.75, 0.7, 0.65, 0.6, 0.55, 0.5, 0.45, 0.42]);
});

it('remembers the traveller’s level when the pass is opened again before the screen has dimmed', async () => {
  const { levels, screen } = start(0.3);
  screen.brightenScreen();
  await vi.advanceTimersByTimeAsync(500);
  screen.dimScreen();
  // At 15 ms a step this allows four steps at most, down to 0.8, so the next call interrupts the
  // dimming.
  await vi.advanceTimersByTimeAsync(60);
  expect(levels.at(-1)).toBeGreaterThan(0.7);
  screen.brightenScreen();
  await vi.advanceTimersByTimeAsync(500);
  expect(levels.at(-1)).toBe(1);
  screen.dimScreen();
  await vi.advanceTimersByTimeAsync(500);
  expect(levels.at(-1)).toBe(0.3);
});

it('leaves the level to a phone that sets it automatically', async () => {
  const { levels, screen } = start(-1);
  screen.brightenScreen();
  await vi.advanceTimersByTimeAsync(500);
  screen.dimScreen();
  await vi.advanceTimersByTimeAsync(500);
  // A negative level can't be ramped: the service jumps straight to 1, and later hands back -1.
  expect(levels).toEqual([1, -1]);
});
