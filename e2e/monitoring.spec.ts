import { expect, test } from './airline';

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
  const monitoringReady = page.waitForResponse(/monitoring\/1\/key/);
  await page.goto('/?lastName=Kline');
  const fail = (tried: string) =>
    page.evaluate((when) => {
      setTimeout(() => {
        throw new Error(`{"lastName":"Kline","tried":"${when}","card":"4111 1111 1111 1111"}`);
      });
    }, tried);
  await fail('before monitoring has loaded');
  await monitoringReady;
  await fail('after monitoring has loaded');

  const sentTo = async (path: string) => {
    const calls = (await (await fetch(`${airline}/sandbox/calls`)).json()) as { url: string; body: string }[];
    return calls.filter(({ url }) => url.includes(`/monitoring/${path}`));
  };
  const crashes = async () => (await sentTo('api/1/envelope')).filter(({ body }) => body.includes('"exception"')).length;
  const errors = async () => (await sentTo('jserrors')).flatMap(({ body }) => (JSON.parse(body) as { err: unknown[] }).err).length;
  await expect.poll(crashes).toBe(2);
  // Monitoring sends what it has collected when the page closes.
  await page.goto('about:blank');
  await expect.poll(errors).toBe(2);
  for (const { url, body } of await sentTo('')) expect(url + body).not.toMatch(/4111|Kline/);
});
