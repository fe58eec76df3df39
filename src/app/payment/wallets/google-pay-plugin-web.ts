/*
 * Implements the payment plugin for browsers by adding Google's script to the page, or waiting for
 * one already there, and then passing requests to a client from that library. Every public method
 * goes through one cached client promise, so callers needn't wait for initialize first. The load
 * itself is shared across instances through a module variable, while the client and its
 * environment belong to the instance.
 */
import { WebPlugin } from '@capacitor/core';
import { environment } from '../../../environments/environment';
import { findScript } from './find-script';
import type { PaymentsClient } from './google-pay-library';
import { paymentsClientClass } from './google-pay-library';
import type { GooglePayEnvironment, GooglePayPlugin } from './google-pay-plugin';
import type { IsReadyToPayRequest, PaymentDataRequest } from './google-pay-request';

const POLL_MILLIS = 50;
const LOAD_LIMIT_MILLIS = 10_000;

/** The one load that all instances share. */
let loading: Promise<void> | undefined;

/** Google's payment sheet in a browser. It loads Google's library for that. */
export class GooglePayPluginWeb extends WebPlugin implements GooglePayPlugin {
  private environment: GooglePayEnvironment = 'TEST';
  private clientPromise?: Promise<PaymentsClient>;

  constructor(private readonly address = environment.paymentPartnersConfig.googlePay.script) {
    super();
  }

  async initialize({ environment }: { environment: GooglePayEnvironment }) {
    // A client is bound to the environment it was created with, so a change drops it and the next
    // line's value goes into a new one.
    if (environment !== this.environment) this.clientPromise = undefined;
    this.environment = environment;
    await this.client();
  }

  /**
   * A failed load or check counts as "not ready" instead of rejecting, unlike initialize and
   * loadPaymentData, which pass the error on.
   */
  async isReadyToPay(request: IsReadyToPayRequest) {
    try {
      const client = await this.client();
      return { readyToPay: (await client.isReadyToPay(request)).result };
    } catch {
      return { readyToPay: false };
    }
  }

  async loadPaymentData(request: PaymentDataRequest) {
    return (await this.client()).loadPaymentData(request);
  }

  private client() {
    // Stores the promise and not the client, so calls that arrive during the load share it.
    return (this.clientPromise ??= this.createClient());
  }

  private async createClient() {
    await ensureLibrary(this.address);
    return new (paymentsClientClass()!)({ environment: this.environment });
  }
}

async function ensureLibrary(address: string) {
  if (paymentsClientClass()) return;
  if (typeof document === 'undefined') throw new Error('Google Pay JS unavailable: no document context.');
  // Cleared once settled, whether the load worked or not, so that a later call doesn't receive an
  // old result.
  loading ??= waitFor(findScript(address) ?? addScript(address)).finally(() => (loading = undefined));
  await loading;
}

function addScript(address: string) {
  const script = Object.assign(document.createElement('script'), { src: address, async: true });
  document.head.append(script);
  return script;
}

/** The script may have loaded before this listened, so it also checks for the library itself. */
function waitFor(script: HTMLScriptElement) {
  return new Promise<void>((resolve, reject) => {
    // Whichever of the two events, the poll or the time limit comes first ends the wait, and
    // removes the others so that no timer or listener is left behind.
    const settle = (error?: string) => {
      script.removeEventListener('load', succeed);
      script.removeEventListener('error', fail);
      clearInterval(poll);
      clearTimeout(limit);
      if (error) reject(new Error(error));
      else resolve();
    };
    // Wrapped so that the load event isn't passed to settle as its error argument.
    const succeed = () => settle();
    const fail = () => settle('Failed to load Google Pay JS.');
    const poll = setInterval(() => paymentsClientClass() && settle(), POLL_MILLIS);
    // Ends the wait for a script that had already failed before the listeners were added, since
    // neither event nor library would ever come.
    const limit = setTimeout(() => settle('Google Pay JS load timed out.'), LOAD_LIMIT_MILLIS);
    script.addEventListener('load', succeed);
    script.addEventListener('error', fail);
  });
}
