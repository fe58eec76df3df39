import { WebPlugin } from '@capacitor/core';

const nothing = () => Promise.resolve({ res: null });

/** Replaces the chat plugin in browsers, which have no chat. */
export class GladlyChatPluginWeb extends WebPlugin {
  readonly gladlyInit = nothing;
  readonly login = nothing;
  readonly showChat = nothing;
  readonly logout = nothing;
  readonly register = nothing;
  readonly unregister = nothing;
  readonly clearUnreadCount = nothing;
}
