// Describes the headers that protect the app in a browser. Only the build knows them, because they name the hosts in its settings and the
// hash of the script in its page.
import { createHash } from 'node:crypto';

/** The production settings whose hosts a directive allows, as named in production-settings.json. */
const partners = {
  'script-src': [
    'APPLE_PAY_SCRIPT',
    'BOT_CHECK_SCRIPT',
    'CHAT_CDN_URL',
    'DEVICE_COLLECTOR_SCRIPT',
    'GOOGLE_PAY_SCRIPT',
    'INTEGRITY_MONITOR_SCRIPT',
    'PAY_MONTHLY_SCRIPT',
  ],
  'img-src': ['CMS_IMAGE_HOST'],
  'connect-src': [
    'APPLE_PAY_SCRIPT',
    'CHAT_API_URL',
    'CHAT_CDN_URL',
    'CMS_HOST',
    // Some of its pictures are drawn into the page.
    'CMS_IMAGE_HOST',
    'CRASH_REPORTS_DSN',
    'CUSTOMER_CONTACT_URL',
    'DEVICE_COLLECTOR_SCRIPT',
    'FLAGS_HOST',
    'GATEWAY_URL',
    'GOOGLE_PAY_SCRIPT',
    'IDENTITY_DOMAIN',
    'INTEGRITY_MONITOR_BEACON',
    'MAP_TILES_URL',
    'MONITORING_BEACON',
    'PAY_MONTHLY_SCRIPT',
    'PCI_GATEWAY_URL',
    'PORTAL_URL',
  ],
  'frame-src': ['APPLE_PAY_SCRIPT', 'BOT_CHECK_SCRIPT', 'GOOGLE_PAY_SCRIPT', 'PAY_MONTHLY_SCRIPT', 'VIDEO_HOSTS'],
};

/** What the app itself needs, by the directives to which the settings can add hosts. */
const ownSources = {
  'script-src': ["'self'"],
  // Angular and Ionic add the components' styles to the page while it runs.
  'style-src': ["'self'", "'unsafe-inline'"],
  'img-src': ["'self'", 'data:', 'blob:'],
  'font-src': ["'self'"],
  'connect-src': ["'self'"],
  'worker-src': ["'self'", 'blob:'],
  // Receipts are printed from a frame with a blob's address.
  'frame-src': ["'self'", 'blob:'],
  'manifest-src': ["'self'"],
  'media-src': ["'self'"],
  'form-action': ["'self'"],
};

/** The directives that FURTHER_HOSTS can name. */
export const openDirectives = Object.keys(ownSources);

/** False for an empty setting and for one of the app's own files. */
const isElsewhere = (address) => !!address && !address.startsWith('/');

const originOf = (address) => new URL(address.includes('://') ? address : `https://${address}`).origin;

const hashesOfScripts = (page) =>
  [...page.matchAll(/<script>(.*?)<\/script>/gs)].map(([, code]) => `'sha256-${createHash('sha256').update(code).digest('base64')}'`);

/** Returns the headers as lines of "Name: value". Without settings, the page may only use its own host, as in the sandbox. */
export function securityHeaders(page, settings = {}) {
  const further = JSON.parse(settings.FURTHER_HOSTS || '{}');
  const allow = (directive) => {
    const addresses = (partners[directive] ?? []).flatMap((name) => settings[name]?.split(' ') ?? []).filter(isElsewhere);
    const inPage = directive === 'script-src' ? hashesOfScripts(page) : [];
    return [directive, ...new Set([...ownSources[directive], ...inPage, ...addresses.map(originOf), ...(further[directive] ?? [])])].join(
      ' ',
    );
  };
  const policy = [
    "default-src 'none'",
    ...openDirectives.map(allow),
    "base-uri 'self'",
    "object-src 'none'",
    // Not 'none', which Safari also applies to the frame that receipts are printed from.
    "frame-ancestors 'self'",
  ];
  return [
    `Content-Security-Policy: ${policy.join('; ')}`,
    'Strict-Transport-Security: max-age=31536000',
    'X-Content-Type-Options: nosniff',
    'Referrer-Policy: strict-origin-when-cross-origin',
  ];
}
