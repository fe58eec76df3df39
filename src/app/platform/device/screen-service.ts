import { inject, Injectable } from '@angular/core';
import { Capacitor } from '@capacitor/core';
import { defer, EMPTY, interval, Subscription, switchMap, tap } from 'rxjs';
import { NativePlugins } from './native-plugins';

const toTwoDecimals = (level: number) => Math.round(level * 100) / 100;

/** Brightens the screen while something must be read from it, and then restores it. Does nothing without the phone's plugin. */
@Injectable({ providedIn: 'root' })
export class ScreenService {
  private readonly plugins = inject(NativePlugins);

  readonly maxBrightness = 1;
  readonly step = 0.05;
  readonly waitTimeInMs = 15;
  /** The traveller's own level. */
  initialBrightness?: number;
  /** The level that the phone last confirmed. */
  currentBrightness = 0;
  /** Stays true until the screen is back at the traveller's level. */
  private isRaised = false;
  private ramp = Subscription.EMPTY;

  brightenScreen() {
    this.startRamp(() => {
      // While the screen is still dimming from the last time, its level isn't the traveller's own.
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
    // If the phone sets the level automatically, there is no level to start from.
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

  /** Calls `begin` once the current level is known. It returns the function for each step, or null if there is nothing to do. */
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
      // Ignore failures, because the traveller can board without a brighter screen.
      .subscribe({ error: () => undefined });
  }
}
