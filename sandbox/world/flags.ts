import { clock } from './clock';
type Features = Record<string, { defaultValue?: unknown; rules?: unknown[] }>;

/** Never empty, because code that waits for the flags waits until there is at least one. */
const known: Features = {
  'embedded-auth': { defaultValue: false },
  // The booking pages let the traveller change the search in place.
  'dynamic-nav': { defaultValue: 1 },
  // Fields open the on-screen keyboard that fits them.
  'html-input-types': { defaultValue: true },
  // Bags are counted separately for each journey.
  'bags-redesign': { defaultValue: 1 },
  // Hotels are sold along with the flights.
  'hotels-main': { defaultValue: true },
  // New bookings are paid on the redesigned page, which contains the form.
  'payment-redesign-mobile': { defaultValue: true },
  'payment-redesign-payment-mobile': { defaultValue: true },
  // Both wallets work in a browser.
  'apple-pay-web': { defaultValue: true },
  'google-pay-web': { defaultValue: true },
  // The app answers questions itself, in a conversation with follow-up questions.
  'gladly-mobile-ai-search': { defaultValue: true },
  'multi-turn-search': { defaultValue: true },
  // Payments contain an id of the traveller's device.
  accertify: { defaultValue: true },
  // Travellers who pay from abroad for a trip that begins there are asked for consent. A billing address can be saved.
  'international-consent': { defaultValue: true },
  'save-address-on-checkout': { defaultValue: true },
  // Home begins with a search if the traveller has no upcoming trip.
  'app-home-screen-multivar': { defaultValue: 2 },
  // Guests who check in for an oversold flight are asked to take another one, for a multiple of its price.
  overcapacity: { defaultValue: true },
  'overcapacity-values': { defaultValue: { pointMultipliers: [0.5, 1, 1.5, 2] } },
  // On board, travellers can buy wifi for a trip that they have looked up without signing in.
  'unauth-wifi-lookup': { defaultValue: true },
  // The account page offers marketing by text message.
  'sms-marketing': { defaultValue: true },
};

/** The feature flags of this airline, and the listeners for their changes. */
export class Flags {
  private features = known;
  /** The client ignores an answer with the same date as the one that it has. */
  private changedAt = clock.now();
  private readonly listeners = new Set<() => void>();

  get payload() {
    return { features: this.features, dateUpdated: new Date(this.changedAt).toISOString() };
  }

  switch(values: Record<string, unknown>) {
    const changed = Object.entries(values).map(([key, value]) => [key, definition(value)] as const);
    this.features = Object.fromEntries([...Object.entries(this.features), ...changed]);
    this.changed();
  }

  reset() {
    this.features = known;
    this.changed();
  }

  follow(listener: () => void): () => void {
    this.listeners.add(listener);
    return () => this.listeners.delete(listener);
  }

  private changed() {
    this.changedAt = Math.max(clock.now(), this.changedAt + 1);
    this.listeners.forEach((listener) => listener());
  }
}

/** A plain value becomes the flag's value for everybody. An experiment is passed on whole, with its rules. */
const definition = (value: unknown): Features[string] =>
  typeof value === 'object' && value && 'rules' in value ? (value as Features[string]) : { defaultValue: value };
