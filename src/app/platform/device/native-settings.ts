/*
 * Connects to the native plugin that opens a settings page, named separately for each system.
 */
import { registerPlugin } from '@capacitor/core';

interface NativeSettingsPlugin {
  open(page: { optionAndroid: 'app_notification'; optionIOS: 'app' }): Promise<{ status: boolean }>;
}

/** The phone's own settings. */
export const NativeSettings = registerPlugin<NativeSettingsPlugin>('NativeSettings');
