import { registerPlugin } from '@capacitor/core';

interface ScreenBrightnessPlugin {
  /** From 0 to 1; below 0 where the phone decides by itself. */
  getBrightness(): Promise<{ brightness: number }>;
  setBrightness(options: { brightness: number }): Promise<void>;
}

/** The phone's screen. */
export const ScreenBrightness = registerPlugin<ScreenBrightnessPlugin>('ScreenBrightness');
