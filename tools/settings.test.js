import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { test } from 'node:test';
import { mistakesIn } from './settings.js';

const wanted = JSON.parse(readFileSync('src/environments/production-settings.json', 'utf8'));
const address = 'https://www.tavroairways.test';
const notAHost = 'is not a host name, which has no https://, slash or blank';
const notAPolicy = 'is not written like {"img-src": ["https://pictures.example.com"]}, or names another directive than tools/headers.js';
const settings = {
  ...Object.fromEntries(Object.keys(wanted).map((name) => [name, address])),
  IDENTITY_DOMAIN: 'login.tavroairways.test',
  CMS_IMAGE_HOST: 'pictures.tavroairways.test',
  VIDEO_HOSTS: '',
  MONITORING_BEACON: '',
  CMS_ENTRIES: '{}',
  HELP_ARTICLES: '{}',
  FURTHER_HOSTS: '',
};

await test('a production build names each setting that would fail only in front of travellers', () => {
  const cases = [
    ['PCI_GATEWAY_URL', undefined, 'is missing'],
    ['PCI_GATEWAY_URL', '', 'is empty'],
    ['PCI_GATEWAY_URL', 'cards.tavroairways.test', "doesn't begin with https://"],
    ['PCI_GATEWAY_URL', `${address}/`, 'has a slash at the end'],
    ['PCI_GATEWAY_URL', 'https://cards. tavroairways.test', 'has a blank inside'],
    ['BOT_CHECK_SCRIPT', `${address}/bot check.js`, 'has a blank inside'],
    ['PCI_GATEWAY_URL', 'https://cards.tavroairways.test:44e', 'is not a correct address'],
    ['PCI_GATEWAY_URL', 'https://cards.tavroairways.test,https://tavroairways.test', 'is not a correct address'],
    ['INTEGRITY_MONITOR_BEACON', 'reports.tavroairways.test:44e', 'is not a correct address'],
    ['IDENTITY_CLAIMS_ORIGIN', `${address}/`, 'has a slash at the end'],
    ['IDENTITY_DOMAIN', 'login.tavroairways.test/', notAHost],
    ['IDENTITY_DOMAIN', 'http://login.tavroairways.test', notAHost],
    ['IDENTITY_DOMAIN', 'login tavroairways.test', notAHost],
    ['VIDEO_HOSTS', 'www.youtube.com, www.vimeo.com', 'is not a list of host names'],
    ['CMS_ENTRIES', '{', 'is not JSON text'],
    ['FURTHER_HOSTS', '{"img-src": "https://pictures.test"}', notAPolicy],
    ['FURTHER_HOSTS', '{"image-src": ["https://pictures.test"]}', notAPolicy],
    ['FURTHER_HOSTS', '{"img-src": ["https://pictures. test"]}', notAPolicy],
    ['FURTHER_HOSTS', '"https://pictures.test"', notAPolicy],
  ];
  for (const [name, value, mistake] of cases) {
    const found = mistakesIn({ ...settings, [name]: value }, wanted);
    assert.equal(found.length, 1);
    assert.ok(found[0].startsWith(`${name} ${mistake} (${wanted[name].is}: `), found[0]);
  }
});

await test('a production build stops at a setting whose form nobody checks', () => {
  const reworded = { GATEWAY_URL: { ...wanted.GATEWAY_URL, form: 'with https, and no slash' } };
  assert.match(mistakesIn(settings, reworded).join(), /^GATEWAY_URL has an unknown form/);
});

await test('a production build takes every value that works', () => {
  const cases = {
    GATEWAY_URL: ['https://localhost:8443', 'https://[::1]:8443/gateway', 'https://10.0.0.7', ` ${address} `],
    CRASH_REPORTS_DSN: ['', 'https://0a1b2c@reports.tavroairways.test/42'],
    IDENTITY_CLAIMS_ORIGIN: ['http://tavroairways.test', 'tavroairways'],
    IDENTITY_DOMAIN: ['localhost:8443', '[::1]', 'login_2.tavroairways.test'],
    VIDEO_HOSTS: ['www.youtube.com www.youtube-nocookie.com:443'],
    INTEGRITY_MONITOR_SCRIPT: ['', '/assets/monitor.js', `${address}/monitor.js?site=7`],
    INTEGRITY_MONITOR_BEACON: ['reports.tavroairways.test', address],
    FURTHER_HOSTS: [
      '{}',
      `{"connect-src": ["https://google.com", "https://*.pictures.test:*/a/"], "script-src": ["'unsafe-eval'", "blob:"]}`,
    ],
  };
  for (const [name, values] of Object.entries(cases))
    for (const value of values) assert.deepEqual(mistakesIn({ ...settings, [name]: value }, wanted), []);
});
