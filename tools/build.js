// Builds the app, preloads the first screen's scripts in index.html and, for the sandbox, limits their size.
//   node tools/build.js              for the sandbox
//   node tools/build.js production   for the airline, with the settings from src/environments/production-settings.json
import { existsSync, mkdirSync, readdirSync, readFileSync, rmSync, statSync, writeFileSync } from 'node:fs';
import { dirname } from 'node:path';
import { argv } from 'node:process';
import { fileURLToPath } from 'node:url';
import { promisify } from 'node:util';
import { brotliCompress } from 'node:zlib';
import { securityHeaders } from './headers.js';
import { installPackages, run } from './install.js';
import { joinScripts } from './join-scripts.js';
import { mistakesIn } from './settings.js';

const folder = 'dist/app/browser';
const compressed = 'dist/app/compressed';
const headers = 'dist/app/headers.txt';
const limit = 253_000;
/** Settings of the sandbox, as in src/app/core/config/sandbox-environment.ts. */
const sandboxSettings = { FLAGS_HOST: '/flags', FLAGS_CLIENT_KEY: 'sdk-sandbox', PORTAL_URL: '/portal' };
/** Sources that every first visit runs: the start of the app and the lazy modules that lead to a page. */
const firstScreen = ['src/main.ts', 'src/app/shell/tabs/tabs-page.ts', 'src/app/shell/routes/tab-routes.ts'];
const home = ['src/app/home/home-page.ts', 'src/app/home/content/home-content.ts'];
/**
 * Pages on which visits begin, often from a link or a notification: their address as a pattern, the sources that they also run, and the
 * heading that the browser shows until those are loaded. A page whose heading depends on the trip has none. `followedBy` names what the page
 * itself loads as soon as it is shown, `forGuests` what it loads only if nobody is signed in. `asks` returns the address of an answer that the
 * page can't open without. The weight tells how often a visit begins there.
 */
const entrances = [
  { path: '/(tabs/home)?', weight: 5000, title: 'Truly Qira™ Flights Await', sources: home },
  {
    path: '/tabs/booking',
    weight: 1000,
    heading: 'Truly Qira™ Flights Await',
    sources: ['src/app/shell/routes/booking-tab-routes.ts', 'src/app/booking/search/search-page.ts'],
  },
  {
    path: '/tabs/booking/availability/(outbound|return)',
    sources: ['src/app/shell/routes/booking-tab-routes.ts', 'src/app/booking/results/availability-page/availability-page.ts'],
  },
  {
    path: '/tabs/my-trips',
    heading: 'My Trips',
    sources: ['src/app/shell/routes/my-trips-routes.ts', 'src/app/trips/list/my-trips-page.ts'],
    forGuests: ['src/app/trips/list/signed-out-trips.ts'],
  },
  {
    // A record locator, unlike "trip/modify" and the other named paths, has capital letters.
    path: '/tabs/my-trips/trip/[A-Z0-9]{6}(/.+)?',
    sources: ['src/app/shell/routes/my-trips-routes.ts', 'src/app/trips/trip-page/manage-trip-page.ts'],
    followedBy: ['src/app/trips/trip-page/trip-content.ts'],
  },
  {
    path: '/tabs/check-in(/search)?',
    heading: 'Check In',
    sources: ['src/app/shell/routes/check-in-routes.ts', 'src/app/check-in/search/check-in-search-page.ts'],
  },
  {
    path: '/tabs/check-in/boarding-passes(/.+)?',
    heading: 'Boarding Pass',
    sources: ['src/app/shell/routes/check-in-routes.ts', 'src/app/check-in/boarding-passes/boarding-passes-page.ts'],
  },
  {
    path: '/tabs/flight-status',
    heading: 'Flight Status',
    sources: ['src/app/shell/routes/flight-status-routes.ts', 'src/app/flight-status/search/flight-status-search-page.ts'],
  },
  {
    path: '/tabs/flight-status/details',
    heading: 'Flight Details',
    sources: ['src/app/shell/routes/flight-status-routes.ts', 'src/app/flight-status/details/flight-status-details-page.ts'],
  },
  {
    path: '/tabs/onboard-experience',
    heading: 'On Board',
    sources: [
      'src/app/shell/routes/onboard-routes.ts',
      'src/app/onboard/start-page/wifi-landing-page.ts',
      // Replaces the page for travellers whose device can't reach the aircraft.
      'src/app/onboard/wifi-info/wifi-info-page.ts',
    ],
    asks: ({ PORTAL_URL }) => `${PORTAL_URL}/v1/flight`,
  },
  { path: '/tabs/more', heading: 'More', sources: ['src/app/help/more/more-page.ts'] },
];
/** Lazy modules that the app loads together. The weight tells how often, where any other lazy module has 1. */
export const occasions = [
  {
    always: true,
    weight: 1000,
    sources: [
      'src/app/shell/tabs/tabs-page.ts',
      'src/app/shell/start-up/barclays-offering-service.ts',
      'src/app/shell/start-up/wifi-setup-service.ts',
      // Ionic's small modules for gestures, taps and the keyboard.
      '@ionic/core/components/',
      // The web versions of the phone's plugins.
      '@aparajita/capacitor-secure-storage/dist/esm/web.js',
      '@capacitor/app/dist/esm/index.js',
      '@capacitor/app/dist/esm/web.js',
      '@capacitor/browser/dist/esm/web.js',
      '@capacitor/device/dist/esm/index.js',
      '@capacitor/device/dist/esm/web.js',
      '@capacitor/network/dist/esm/web.js',
      '@capacitor/preferences/dist/esm/web.js',
    ],
  },
  ...entrances.map(({ weight = 500, sources }) => ({ weight, sources })),
  { weight: 500, sources: ['src/app/trips/trip-page/trip-content.ts'], after: ['src/app/trips/trip-page/manage-trip-page.ts'] },
  {
    weight: 300,
    sources: ['src/app/home/next-trip-card/home-trip.ts', 'src/app/flight-status/next-trip/mobile-next-trip-service.ts'],
  },
  {
    weight: 100,
    sources: [
      'src/app/trips/trip-page/car/car-rental-tab.ts',
      'src/app/trips/trip-page/guest/infant/add-infant-modal.ts',
      'src/app/trips/trip-page/guest/link/link-guest-modal.ts',
      'src/app/trips/trip-page/hotel/hotel-tab.ts',
    ],
  },
  ...[
    'src/app/booking/results/bundle-selection/bundle-selection-page.ts',
    'src/app/booking/passengers/passengers-page.ts',
    'src/app/booking/bags/bags-page.ts',
    'src/app/booking/seats/seats-page.ts',
    'src/app/booking/extras/extras-page.ts',
    'src/app/payment/page/booking-payment-page.ts',
    'src/app/shell/login/embedded-login-component.ts',
  ].map((source) => ({ weight: 100, sources: [source] })),
  // The app loads these in the background after any first screen.
  {
    weight: 50,
    sources: ['src/app/help/more/more-page.ts', 'src/app/shell/offline/offline-page.ts', 'src/app/shell/routes/booking-tab-routes.ts'],
  },
];

/** Returns the scripts that the browser needs to run these sources, in the order in which they run. */
function filesOf(sources) {
  const { outputs } = JSON.parse(readFileSync('dist/app/stats.json', 'utf8'));
  const files = new Set();
  const seen = new Set();
  const add = (name) => {
    if (seen.has(name)) return;
    seen.add(name);
    outputs[name].imports.filter((each) => each.kind === 'import-statement' && !each.external).forEach((each) => add(each.path));
    files.add(name);
  };
  for (const source of sources) {
    const name = Object.keys(outputs).find((output) => outputs[output].inputs[source]);
    if (!name) throw new Error(`The built app doesn't contain ${source}. Correct its path in tools/build.js.`);
    add(name);
  }
  return [...files];
}

/** Requests the flags with the scripts, because the first page waits for them. The flag client's own request then gets this answer. */
function preloadFlags({ FLAGS_HOST, FLAGS_CLIENT_KEY }) {
  const link = `<link rel="preload" as="fetch" crossorigin href="${FLAGS_HOST}/api/features/${FLAGS_CLIENT_KEY}">`;
  writeFileSync(`${folder}/index.html`, readFileSync(`${folder}/index.html`, 'utf8').replace('</head>', `${link}</head>`));
}

/**
 * Names all scripts in the page itself, because the browser would otherwise find them in four rounds. They come in the order in which they
 * run: the app starts while the scripts of its first page are still on the way.
 */
function preload(settings) {
  const page = readFileSync(`${folder}/index.html`, 'utf8').replace(/<link rel="modulepreload"[^>]*>/g, '');
  const start = filesOf(firstScreen);
  const others = entrances.map(({ path, heading, title, sources, followedBy = [], forGuests = [], asks }) => {
    const files = filesOf([...sources, ...followedBy]).filter((file) => !start.includes(file));
    const guestFiles = filesOf(forGuests).filter((file) => !start.includes(file) && !files.includes(file));
    return { path, heading, title, files, guestFiles, answer: asks?.(settings) };
  });
  const links = start.map((file) => `<link rel="modulepreload" href="${file}">`).join('');
  const script = `<script>(${prepareEntrance})(${JSON.stringify(others)})</script>`;
  // The stylesheet follows the script and the first frame, which has its own styles in the page, because it blocks whatever comes after it.
  const styles = /<link rel="stylesheet"[^>]*>/g;
  const late = [links, script, ...(page.match(styles) ?? [])].join('');
  writeFileSync(
    `${folder}/index.html`,
    page.replace(styles, '').replace('<script src=', (start) => late + start),
  );
}

/** Runs in the browser before any other script. */
function prepareEntrance(entrances) {
  addEventListener('error', ({ message }) => {
    const notice = document.querySelector('.first-frame-wait');
    if (!notice || !/SyntaxError/.test(message)) return;
    notice.textContent = 'This browser is too old for our app. Please update it, or use another one.';
    notice.style.visibility = 'visible';
  });
  // If the preload of a script fails, Safari doesn't request it again, not even after a reload. Once it is fetched here, a reload helps.
  const fetchLostScript = ({ target }) => target.rel === 'modulepreload' && fetch(target.href).catch(() => undefined);
  addEventListener('error', fetchLostScript, { capture: true });
  const entrance = entrances.find(({ path }) => new RegExp(`^${path}$`).test(location.pathname));
  if (!entrance) return;
  const write = (place, text) => text && (document.querySelector(`.first-frame-${place}`).textContent = text);
  write('name', entrance.heading);
  // Returning travellers may see their trip, which has another heading.
  if (!localStorage.length) write('title', entrance.title);
  const link = (attributes) => document.head.append(Object.assign(document.createElement('link'), attributes));
  if (entrance.answer) link({ rel: 'preload', as: 'fetch', crossOrigin: '', href: entrance.answer });
  const isSignedIn = Object.keys(localStorage).some((key) => key.includes('@@auth0spajs@@'));
  const files = isSignedIn ? entrance.files : [...entrance.files, ...entrance.guestFiles];
  document.querySelector('[rel=modulepreload]').onload = () => files.forEach((href) => link({ rel: 'modulepreload', href }));
}

/** Compresses the files once for every server of the app: "index.html" becomes "index.html.br". The phone apps don't need them. */
async function compress() {
  rmSync(compressed, { recursive: true, force: true });
  const files = readdirSync(folder, { recursive: true }).filter((file) => /\.(js|css|html|svg|json|wasm)$/.test(file));
  await Promise.all(
    files.map(async (file) => {
      const small = await promisify(brotliCompress)(readFileSync(`${folder}/${file}`));
      mkdirSync(dirname(`${compressed}/${file}`), { recursive: true });
      writeFileSync(`${compressed}/${file}.br`, small);
    }),
  );
}

/** Reads the airline's settings from the environment. Stops if one is missing or wrong, because only travellers would notice it later. */
function productionSettings() {
  const file = 'src/environments/production-settings.json';
  const settings = JSON.parse(readFileSync(file, 'utf8'));
  const mistakes = mistakesIn(process.env, settings);
  if (mistakes.length) {
    console.error(`A production build takes its settings from environment variables (${file}):\n  ${mistakes.join('\n  ')}`);
    process.exit(1);
  }
  return Object.fromEntries(Object.keys(settings).map((name) => [name, process.env[name].trim()]));
}

/** Finds hosts that exist only in the sandbox, whose addresses and phone numbers are invented. `this.example()` is none. */
function sandboxHosts() {
  const files = readdirSync(folder, { recursive: true }).filter((file) => /\.(m?js|html|json|svg|css|txt|webmanifest)$/.test(file));
  const hosts = files.flatMap((file) => readFileSync(`${folder}/${file}`, 'utf8').match(/[\w.-]+\.example(?=["'`/-])/g) ?? []);
  return [...new Set(hosts)];
}

/** Stops before the long build if a source in the lists above has moved. */
function checkSources() {
  const lists = [{ sources: firstScreen }, ...entrances, ...occasions];
  const moved = new Set(
    lists
      .flatMap(({ sources, followedBy = [], forGuests = [] }) => [...sources, ...followedBy, ...forGuests])
      .filter((source) => source.startsWith('src/') && !existsSync(source)),
  );
  if (!moved.size) return;
  console.error(`tools/build.js names files that don't exist. Correct their paths there:\n  ${[...moved].join('\n  ')}`);
  process.exit(1);
}

/** Builds the app and returns 0, or the exit code of the step that failed. */
export async function build(configuration = '') {
  checkSources();
  const configurations = ['optimised', configuration].filter(Boolean).join(',');
  const settings = configuration === 'production' ? productionSettings() : undefined;
  // The settings are a text, because the bundler makes every script import an object.
  const constants = settings ? ['--define', `TAVRO_SETTINGS=${JSON.stringify(JSON.stringify(settings))}`, '--define', 'HAS_KIT=false'] : [];
  const options = ['--configuration', configurations, '--progress=false', ...constants];
  const code = await run(process.execPath, ['node_modules/@angular/cli/bin/ng.js', 'build', ...options], {
    env: { ...process.env, NG_BUILD_OPTIMIZE_CHUNKS: '0' },
  });
  if (code) return code;
  const invented = settings ? sandboxHosts() : [];
  if (invented.length) {
    console.error(`The production build names hosts that don't exist: ${invented.join(', ')}. Take them from the settings.`);
    return 1;
  }
  await joinScripts(folder, 'dist/app/stats.json', occasions);
  preload(settings ?? sandboxSettings);
  preloadFlags(settings ?? sandboxSettings);
  writeFileSync(headers, securityHeaders(readFileSync(`${folder}/index.html`, 'utf8'), settings).join('\n') + '\n');
  await compress();
  const size = filesOf([...firstScreen, ...home]).reduce((sum, file) => sum + statSync(`${compressed}/${file}.br`).size, 0);
  const visit = `The first visit to home: ${Math.round(size / 1000)} kB of script, compressed`;
  // The script includes the airline's settings, which nobody can make shorter.
  console.log(settings ? `${visit}.` : `${visit} (limit ${limit / 1000} kB).`);
  if (settings || size <= limit) return 0;
  console.error("Home loads too much script. Use import() for everything that it doesn't show at first.");
  return 1;
}

if (argv[1] === fileURLToPath(import.meta.url)) {
  // Unlike the other commands, a build works below a folder with "%" in its name. So does the preview.
  await installPackages(/#/);
  process.exit(await build(argv[2]));
}
