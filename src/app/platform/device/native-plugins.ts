import { Injectable } from '@angular/core';

/**
 * The phone's plugins that the first screen doesn't need. Each one loads when it is first used. Always pass on the module, never the plugin
 * itself: a promise that resolves with a plugin treats it as another promise, and hangs.
 */
@Injectable({ providedIn: 'root' })
export class NativePlugins {
  readonly analytics = () => import('@capacitor-firebase/analytics');
  readonly app = () => import('@capacitor/app');
  readonly device = () => import('@capacitor/device');
  readonly geolocation = () => import('@capacitor/geolocation');
  readonly keyboard = () => import('@capacitor/keyboard');
  readonly messaging = () => import('@capacitor-firebase/messaging');
  readonly screenBrightness = () => import('@capacitor-community/screen-brightness');
  readonly settings = () => import('./native-settings');
  readonly splashScreen = () => import('@capacitor/splash-screen');
  readonly statusBar = () => import('@capacitor/status-bar');
}
