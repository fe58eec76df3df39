// Builds the app with the airline's settings, and makes or updates its native project: npm run phone android|ios
import { copyFileSync, existsSync, readFileSync } from 'node:fs';
import { build } from '../build.js';
import { installPackages, run } from '../install.js';
import { completeAndroid } from './android.js';
import { completeIos } from './ios.js';

const platforms = {
  android: { complete: completeAndroid, googleFile: 'google-services.json', folder: 'android/app' },
  ios: { complete: completeIos, googleFile: 'GoogleService-Info.plist', folder: 'ios/App/App' },
};

function stop(message) {
  console.error(message);
  process.exit(1);
}

const json = (file) => JSON.parse(readFileSync(file, 'utf8'));
const [name] = process.argv.slice(2);
const platform = Object.hasOwn(platforms, name ?? '') ? platforms[name] : stop('Name the platform: npm run phone android, or ios.');
if (parseInt(process.versions.node) < 22) stop(`Capacitor's command needs Node 22 or later. This is ${process.versions.node}.`);

await installPackages();
// The airline's settings are in this command's environment, so it mustn't run whatever version is newest. Raise it with `@capacitor/core`.
const cli = '@capacitor/cli@8.6.3';
const code =
  (await build('production')) || (await run('npx', ['--yes', `--package=${cli}`, 'cap', existsSync(name) ? 'sync' : 'add', name]));
if (code) process.exit(code);

const { complete, googleFile, folder } = platform;
if (existsSync(`firebase/${googleFile}`)) copyFileSync(`firebase/${googleFile}`, `${folder}/${googleFile}`);
else console.warn(`Without firebase/${googleFile}, this app gets no notifications.`);
const { version } = json('package.json');
const [major, minor, patch] = version.split('.').map(Number);
// The stores want a number that grows with every release: 2.3.4 is 20304.
complete({ appId: json('capacitor.config.json').appId, version, build: major * 10_000 + minor * 100 + patch, googleFile });

const [, chapter] = /^## On a phone$([^]*?)^## /m.exec(readFileSync('README.md', 'utf8'));
console.log(`\nThe project is in ${name}/. Only the airline has the rest:\n${chapter.match(/^- .*/gm).join('\n')}`);
