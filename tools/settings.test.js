import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { test } from 'node:test';
import { mistakesIn } from './settings.js';

const descriptions = JSON.parse(readFileSync('src/environments/production-settings.json', 'utf8'));
const address = 'https://www.tavroairways.test';
const settings = {
  ...Object.fromEntries(Object.keys(descriptions).map((name) => [name, address])),
  CMS_ENTRIES: '{}',
  HELP_ARTICLES: '{}',
};

await test('a production build names each setting that would fail only in front of travellers', () => {
  const cases = [
    ['PCI_GATEWAY_URL', undefined, 'is missing'],
    ['PCI_GATEWAY_URL', '', 'is empty'],
    ['PCI_GATEWAY_URL', 'cards.tavroairways.test', "doesn't begin with https://"],
    ['PCI_GATEWAY_URL', `${address}/`, 'has a slash at the end'],
    ['CMS_ENTRIES', '{', 'is not JSON text'],
  ];
  for (const [name, value, mistake] of cases) {
    const found = mistakesIn({ ...settings, FURTHER_HOSTS: '', [name]: value }, descriptions);
    assert.deepEqual(found, [`${name} ${mistake} (${descriptions[name]})`]);
  }
});
