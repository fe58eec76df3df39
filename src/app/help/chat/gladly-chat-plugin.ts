import { InjectionToken } from '@angular/core';
import type { PluginListenerHandle } from '@capacitor/core';
import { registerPlugin } from '@capacitor/core';

/** Each part from 0 to 255. */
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

/** What the chat tells, and what each event brings. */
export interface GladlyChatEvents {
  'gladly-event': { name: string };
  'gladly-error': { data: unknown };
  'gladly-message': { message: unknown };
  'gladly-unread-count': { unreadCount: number };
}

/** The chat itself: a window of the phone's own, with its own notifications. It takes `login` and `register` before it is ready. */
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

const plugin = registerPlugin<GladlyChatPlugin>('GladlyChatPlugin', {
  web: () => import('./gladly-chat-plugin-web').then((file) => new file.GladlyChatPluginWeb()),
});

export const GLADLY_CHAT_PLUGIN = new InjectionToken<GladlyChatPlugin>('GLADLY_CHAT_PLUGIN', { factory: () => plugin });
