import { InjectionToken } from '@angular/core';
import type { PluginListenerHandle } from '@capacitor/core';
import { Capacitor, registerPlugin } from '@capacitor/core';

/** Each value is between 0 and 255. */
interface Color {
  r: number;
  g: number;
  b: number;
  a: number;
}

export interface GladlyInitOptions {
  app_id: string;
  env: 'PROD' | 'STAGING';
  uiConfig: {
    headerText: string;
    headerBackgroundColor: Color;
    statusBarColor: Color;
    dismissTextColor: Color;
    textColor: Color;
    closeAlignmentLeft: boolean;
    statusBarStyle: number;
  };
}

/** The chat's events and their data. */
export interface GladlyChatEvents {
  'gladly-event': { name: string };
  'gladly-error': { data: unknown };
  'gladly-message': { message: unknown };
  'gladly-unread-count': { unreadCount: number };
}

/** The chat's native plugin, with its own window and its own notifications. `login` and `register` can be called before it is ready. */
export interface GladlyChatPlugin {
  gladlyInit(options: GladlyInitOptions): Promise<unknown>;
  login(options: { user: { email: string; name: string } }): Promise<unknown>;
  register(options: { device_token: string }): Promise<unknown>;
  unregister(): Promise<unknown>;
  showChat(): Promise<unknown>;
  logout(): Promise<unknown>;
  clearUnreadCount(): Promise<unknown>;
  removeAllListeners(): Promise<void>;
  addListener<Name extends keyof GladlyChatEvents>(
    name: Name,
    listener: (event: GladlyChatEvents[Name]) => void,
  ): Promise<PluginListenerHandle>;
}

const PLUGIN = 'GladlyChatPlugin';
const plugin = registerPlugin<GladlyChatPlugin>(PLUGIN, {
  web: () => import('./gladly-chat-plugin-web').then((file) => new file.GladlyChatPluginWeb()),
});

/** Browsers have no chat, nor has an app that was built without the plugin. */
export const hasChat = () => Capacitor.isNativePlatform() && Capacitor.isPluginAvailable(PLUGIN);

export const GLADLY_CHAT_PLUGIN = new InjectionToken<GladlyChatPlugin>('GLADLY_CHAT_PLUGIN', { factory: () => plugin });
