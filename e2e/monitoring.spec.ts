import { expect, test } from './airline';
import { signIn } from './session';

test('the app reports each uncaught error once to monitoring and once to the crash reporter, without private data', async ({
  page,
  airline,
}) => {
  const host = `${airline.replace('http://', '')}/monitoring`;
  // The keys come with the settings of a deployment. This build has none.
  const keys = { licenseKey: 'key', applicationID: '1', beacon: host, crashReportsDsn: `http://key@${host}/1` };
  await page.route('**/*.js', async (route) => {
    const response = await route.fetch();
    let body = await response.text();
    for (const [name, value] of Object.entries(keys)) body = body.replace(new RegExp(`${name}:(""|\`\`)`), `${name}:"${value}"`);
    await route.fulfill({ response, body });
  });
  await page.request.post('/flags/switches', { data: { 'embedded-auth': true } });
  await page.goto('/login?returnUrl=/tabs/more');
  await signIn(page, 'hana');
  await expect(page.getByRole('button', { name: 'Log Out' })).toBeVisible();

  const monitoringReady = page.waitForResponse(/monitoring\/1\/key/);
  await page.goto('/tabs/my-trips/trip/FAMILY?lastName=Sato');
  // The crash reporter takes two errors for one unless their messages differ, and values are hidden.
  const fail = (field: string) =>
    page.evaluate((name) => {
      setTimeout(() => {
        throw new Error(`{"lastName":"Sato","${name}":"FAMILY","card":"4111 1111 1111 1111"}`);
      });
    }, field);
  await fail('beforeMonitoring');
  await monitoringReady;
  await page.getByRole('button', { name: 'Upgrade Hana Sato' }).first().click();
  await fail('afterMonitoring');

  const sentTo = async (path: string) => {
    const calls = (await (await fetch(`${airline}/sandbox/calls`)).json()) as { url: string; body: string }[];
    return calls.filter(({ url }) => url.includes(`/monitoring/${path}`));
  };
  const crashes = async () => (await sentTo('api/1/envelope')).filter(({ body }) => body.includes('"exception"'));
  const errors = async () => (await sentTo('jserrors')).flatMap(({ body }) => (JSON.parse(body) as { err: unknown[] }).err).length;
  await expect.poll(async () => (await crashes()).length).toBe(2);
  // They still tell where it happened and what was pressed before.
  const [, { body: last } = { body: '' }] = await crashes();
  for (const clue of ['"route":"/tabs/my-trips/trip/:recordLocator"', 'app-bundle-upgrade-button', 'afterMonitoring'])
    expect(last).toContain(clue);
  // Scripts that are still loading end with the page.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
  // Monitoring sends what it has collected when the page closes.
  await page.goto('about:blank');
  await expect.poll(errors).toBe(2);
  // Random keys may contain the card's first digits.
  for (const { url, body } of await sentTo('')) expect(url + body).not.toMatch(/4111 ?1111|hana|sato|FAMILY/i);
});
