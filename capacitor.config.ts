import { existsSync } from 'node:fs';
import settings from './capacitor.config.json';
import { dependencies } from './package.json';

const MESSAGING = '@capacitor-firebase/messaging';
const plugins = Object.keys(dependencies).filter((name) => name.includes('capacitor'));

/** Without Google's file for the platform, the messaging plugin would end the app. */
const pluginsWith = (googleFile: string) => ({
  includePlugins: plugins.filter((name) => name !== MESSAGING || existsSync(`firebase/${googleFile}`)),
});

/** Capacitor's command reads this file, and the app itself reads capacitor.config.json. */
export default { ...settings, android: pluginsWith('google-services.json'), ios: pluginsWith('GoogleService-Info.plist') };
