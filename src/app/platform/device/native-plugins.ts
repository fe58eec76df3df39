import { Injectable } from '@angular/core';

/**
 * The phone's plugins that no first screen needs, each loaded at its first use.
 * Hand on the module, never the plugin alone: a promise that resolves with a plugin takes it for another promise, and hangs.
 */
@Injectable({ providedIn: 'root' })
export class NativePlugins {
  readonly analytics = () => import('@capacitor-firebase/analytics');
  readonly app = () => import('@capacitor/app');
  readonly device = () => import('@capacitor/device');
  readonly geolocation = () => import('@capacitor/geolocation');
  readonly messaging = () => import('@capacitor-firebase/messaging');
  readonly pushNotifications = () => import('@capacitor/push-notifications');
  readonly screenBrightness = () => import('@capacitor-community/screen-brightness');
  readonly settings = () => import('./native-settings');
  readonly splashScreen = () => import('@capacitor/splash-screen');
  readonly statusBar = () => import('@capacitor/status-bar');
}
