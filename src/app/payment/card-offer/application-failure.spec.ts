import { judgeApplicationFailure } from './application-failure';

it.each([
  ['BA24: no', { code: 'BA24', losesPrescreen: true, isCreditUnavailable: false, words: undefined }],
  ['BA22', { code: 'BA22', losesPrescreen: true, isCreditUnavailable: false, words: expect.stringContaining('Please reapply') as unknown }],
  ['BA6', { code: 'BA6', losesPrescreen: false, isCreditUnavailable: false, words: expect.stringContaining('in the mail') as unknown }],
  ['BA10', { code: undefined, losesPrescreen: false, isCreditUnavailable: true, words: undefined }],
  ['BA0', { code: undefined, losesPrescreen: false, isCreditUnavailable: false, words: undefined }],
  ['BA7', undefined],
  ['BA13', undefined],
  ['504 Gateway Timeout', undefined],
])('concludes from "%s" what has become of an application', (text, judged) => {
  expect(judgeApplicationFailure(text)).toEqual(judged);
});
