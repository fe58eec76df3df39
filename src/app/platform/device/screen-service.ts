import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { defer, EMPTY, interval, Subscription, switchMap, tap } from 'rxjs';
import { NativePlugins } from './native-plugins';

const toTwoDecimals = (level: number) => Math.round(level * 100) / 100;

/** Lights the screen up where something is to be read from it, and puts it back. Without the phone's plugin nothing happens. */
@Injectable({ providedIn: 'root' })
export class ScreenService {
  private readonly plugins = inject(NativePlugins);

  readonly maxBrightness = 1;
  readonly step = 0.05;
  readonly waitTimeInMs = 15;
  /** As the traveller had it. */
  initialBrightness?: number;
  /** As the phone last confirmed it. */
  currentBrightness = 0;
  /** Until the way back has been gone to its end. */
  private isRaised = false;
  private ramp = Subscription.EMPTY;

  brightenScreen() {
    this.startRamp(() => {
      // Read on the way back from the last time, the level isn't the traveller's.
      if (!this.isRaised && !this.isNearInitial()) this.initialBrightness = this.currentBrightness;
      this.isRaised = true;
      return () => this.increaseBrightness();
    });
  }

  dimScreen() {
    this.startRamp(() => {
      if (!this.isRaised) return null;
      if (!this.isNearInitial()) return () => this.decreaseBrightness();
      this.isRaised = false;
      return null;
    });
  }

  increaseBrightness() {
    const next = this.currentBrightness + this.step;
    // Where the phone decides by itself, nobody knows from where to rise.
    if (this.currentBrightness >= 0 && next < this.maxBrightness) return this.adjustBrightness(next);
    this.ramp.unsubscribe();
    this.adjustBrightness(this.maxBrightness);
  }

  decreaseBrightness() {
    const initial = this.initialBrightness ?? this.maxBrightness;
    const next = this.currentBrightness - this.step;
    if (initial >= 0 && next > initial) return this.adjustBrightness(next);
    this.ramp.unsubscribe();
    this.isRaised = false;
    this.adjustBrightness(initial);
  }

  adjustBrightness(level: number) {
    const brightness = toTwoDecimals(level);
    this.plugins
      .screenBrightness()
      .then(({ ScreenBrightness }) => ScreenBrightness.setBrightness({ brightness }))
      .then(
        () => (this.currentBrightness = brightness),
        () => this.ramp.unsubscribe(),
      );
  }

  private isNearInitial() {
    return this.initialBrightness !== undefined && Math.abs(this.currentBrightness - this.initialBrightness) <= this.step;
  }

  /** `begin` is asked once the present level is known, and gives what each step does. */
  private startRamp(begin: () => (() => void) | null) {
    this.ramp.unsubscribe();
    if (!Capacitor.isPluginAvailable('ScreenBrightness')) return;
    this.ramp = defer(() => this.plugins.screenBrightness().then(({ ScreenBrightness }) => ScreenBrightness.getBrightness()))
      .pipe(
        switchMap(({ brightness }) => {
          this.currentBrightness = toTwoDecimals(brightness);
          const takeStep = begin();
          return takeStep ? interval(this.waitTimeInMs).pipe(tap(takeStep)) : EMPTY;
        }),
      )
      // A screen that stays as it is keeps nobody from boarding.
      .subscribe({ error: () => undefined });
  }
}
