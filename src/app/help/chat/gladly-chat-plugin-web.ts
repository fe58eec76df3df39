import { WebPlugin } from '@capacitor/core';

const nothing = () => Promise.resolve({ res: null });

/** Stands in for the chat in a browser, where there is none. */
export class GladlyChatPluginWeb extends WebPlugin {
  readonly gladlyInit = nothing;
  readonly login = nothing;
  readonly showChat = nothing;
  readonly logout = nothing;
  readonly register = nothing;
  readonly unregister = nothing;
  readonly clearUnreadCount = nothing;
}
