import { clock } from './clock';
type Features = Record<string, { defaultValue?: unknown; rules?: unknown[] }>;

/** Whoever waits for the flags waits for the first: a flag service that answers always knows some. */
const known: Features = {
  'embedded-auth': { defaultValue: false },
  // The booking pages let the traveller change the search in place.
  'dynamic-nav': { defaultValue: 1 },
  // Fields bring up the keyboard that fits them.
  'html-input-types': { defaultValue: true },
  // Bags are counted journey by journey.
  'bags-redesign': { defaultValue: 1 },
  // Hotels are sold beside the flights.
  'hotels-main': { defaultValue: true },
  // New bookings are paid on the redesigned page, which has the form in it.
  'payment-redesign-mobile': { defaultValue: true },
  'payment-redesign-payment-mobile': { defaultValue: true },
  // Both wallets pay in a browser.
  'apple-pay-web': { defaultValue: true },
  'google-pay-web': { defaultValue: true },
  // Questions are answered in the app, in a talk that goes on.
  'gladly-mobile-ai-search': { defaultValue: true },
  'multi-turn-search': { defaultValue: true },
  // Payments name the device that they come from.
  accertify: { defaultValue: true },
  // Who pays from abroad for a trip that begins there is asked for consent, and a billing address can be kept.
  'international-consent': { defaultValue: true },
  'save-address-on-checkout': { defaultValue: true },
  // Home begins with a search for whoever has no trip ahead.
  'app-home-screen-multivar': { defaultValue: 2 },
  // Who checks in for an oversold flight is asked to take another, for so many times what it costs.
  overcapacity: { defaultValue: true },
  'overcapacity-values': { defaultValue: { pointMultipliers: [0.5, 1, 1.5, 2] } },
  // On board wifi can be bought for a trip that was looked up.
  'unauth-wifi-lookup': { defaultValue: true },
  // The account asks about marketing by text.
  'sms-marketing': { defaultValue: true },
};

/** The flag service's features: those switched on for this airline, and who waits for a change. */
export class Flags {
  private features = known;
  /** The client passes over an answer that is dated as the one it knows. */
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

/** A plain value is what the flag gives to everybody; an experiment comes whole, with its rules. */
const definition = (value: unknown): Features[string] =>
  typeof value === 'object' && value && 'rules' in value ? (value as Features[string]) : { defaultValue: value };
