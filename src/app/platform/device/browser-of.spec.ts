import { browserOf } from './browser-of';

const webKit = 'AppleWebKit/605.1.15 (KHTML, like Gecko)';
const blink = 'Mozilla/5.0 (Linux; Android 14; Pixel 8) AppleWebKit/537.36 (KHTML, like Gecko)';
const iPhone = `Mozilla/5.0 (iPhone; CPU iPhone OS 17_5 like Mac OS X) ${webKit}`;

it.each([
  [`${iPhone} Mobile/15E148`, 'Safari', ''],
  [`${iPhone} Version/17.5 Mobile/15E148 Safari/604.1`, 'Safari', '17.5'],
  [`${iPhone} CriOS/126.0.6478.54 Mobile/15E148 Safari/604.1`, 'Chrome', '126.0.6478.54'],
  [`${blink} Version/4.0 Chrome/126.0.6478.71 Mobile Safari/537.36`, 'Chrome', '126.0.6478.71'],
  [`${blink} Chrome/126.0.0.0 Mobile Safari/537.36 EdgA/126.0.2592.80`, 'Microsoft Edge', '126.0.2592.80'],
  ['Mozilla/5.0 (X11; Linux x86_64; rv:127.0) Gecko/20100101 Firefox/127.0', 'Firefox', '127.0'],
  ['Node.js/22', '', ''],
])('recognises %s as %s %s', (userAgent, name, version) => {
  expect(browserOf(userAgent)).toEqual({ name, version });
});
