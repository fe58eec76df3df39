/** In order of priority: a failure that names several codes counts as the first of them. */
export enum BarclaysErrorCode {
  BA0 = 'BA0',
  BA6 = 'BA6',
  BA7 = 'BA7',
  BA8 = 'BA8',
  BA9 = 'BA9',
  BA10 = 'BA10',
  BA11 = 'BA11',
  BA12 = 'BA12',
  BA13 = 'BA13',
  BA21 = 'BA21',
  BA22 = 'BA22',
  BA23 = 'BA23',
  BA24 = 'BA24',
  BA25 = 'BA25',
  BA26 = 'BA26',
}

const { BA0, BA6, BA8, BA9, BA10, BA11, BA12, BA21, BA22, BA23, BA24, BA25, BA26 } = BarclaysErrorCode;

/** What a failed status request means for the application. */
export interface ApplicationFailure {
  /** Determines what the offer says from now on. */
  code?: BarclaysErrorCode;
  /** The prescreened offer can't be used again. */
  losesPrescreen: boolean;
  /** The card was granted, but can't pay for this trip. */
  isCreditUnavailable: boolean;
  /** The message for the traveller. */
  words?: string;
}

const REAPPLY = "There's been an error with your application submission. Please reapply at your earliest convenience.";
const STATUS_UNKNOWN =
  "There's been an error with your application status. If approved, you will receive your card in the mail. Please use another form of payment at this time.";

/** Undefined if the failure says nothing about the application: the status is then requested again. */
export function judgeApplicationFailure(text: string): ApplicationFailure | undefined {
  const has = (...codes: BarclaysErrorCode[]) => codes.some((code) => text.includes(code));
  const losesPrescreen = has(BA21, BA22, BA23, BA24, BA25, BA26);
  const isStatusUnknown = has(BA6);
  const isCreditUnavailable = !has(BA0, BA21, BA22, BA23, BA24, BA25) && has(BA8, BA9, BA10, BA11, BA12);
  if (!losesPrescreen && !isStatusUnknown && !isCreditUnavailable && !has(BA0)) return undefined;
  const code = losesPrescreen || isStatusUnknown ? Object.values(BarclaysErrorCode).find((each) => has(each)) : undefined;
  const words = isStatusUnknown ? STATUS_UNKNOWN : has(BA21, BA22, BA23) ? REAPPLY : undefined;
  return { code, losesPrescreen, isCreditUnavailable, words };
}
