import type { FeatureDefinition } from '@growthbook/growthbook';
import { FeatureFlag } from '../../core/model/feature-flag';
import { UNREAD_FLAGS } from '../../core/model/unread-flags';

export type FlagType = 'boolean' | 'string' | 'number' | 'json';
/** Objects are stored as JSON text. */
export type FlagValues = Readonly<Record<string, string | number>>;
type Definitions = Readonly<Record<string, FeatureDefinition | undefined>>;

/** The flags that a tester has overridden. Written as text, they replace the installation's id, so that the flag service can see them. */
export interface FlagOverrides {
  /** Flags that are switched on, in this order. */
  enabled: readonly string[];
  /** Flags that have a value, in the order in which they were included. */
  included: readonly string[];
}

const NOT_OFFERED: readonly FeatureFlag[] = [
  ...UNREAD_FLAGS,
  // No page shows the upgrade that it allows.
  FeatureFlag.GoogleFlightsUpsell,
  FeatureFlag.WaiveWifiFee,
];

/** The flags that testers can switch. */
export const featureFlagList: readonly string[] = Object.values(FeatureFlag)
  .filter((flag) => !NOT_OFFERED.includes(flag))
  .sort();

export function getFlagType(definitions: Definitions, key: string): FlagType {
  const value = definitions[key]?.defaultValue as unknown;
  if (value === undefined || typeof value === 'boolean') return 'boolean';
  return typeof value === 'string' || typeof value === 'number' ? (typeof value as 'string' | 'number') : 'json';
}

export const getFeatureFlagLabel = (key: string) =>
  key
    .split('-')
    .map((part) => part.charAt(0).toUpperCase() + part.slice(1).toLowerCase())
    .join(' ');

/** Whether a text is an id that contains no flags. */
export const isCustomId = (text: string) =>
  !text.split('|').some((entry) => featureFlagList.some((key) => entry === key || entry.startsWith(`${key}-`)));

export function writeOverrides({ enabled, included }: FlagOverrides, values: FlagValues) {
  return [...enabled, ...included.map((key) => `${key}-${values[key] ?? ''}`)].join('|');
}

/** Reads the flags and their values from the text. Ignores anything that matches no flag. */
export function readOverrides(text: string, definitions: Definitions): FlagOverrides & { values: FlagValues } {
  const enabled: string[] = [];
  const values: Record<string, string | number> = {};
  // Longest keys first, because one key may be the beginning of another.
  const withValue = featureFlagList
    .filter((key) => ['string', 'number'].includes(getFlagType(definitions, key)))
    .sort((one, other) => other.length - one.length);
  for (const entry of text.split('|')) {
    const key = withValue.find((each) => entry.startsWith(`${each}-`));
    if (featureFlagList.includes(entry) && getFlagType(definitions, entry) === 'boolean') enabled.push(entry);
    else if (key) {
      const value = entry.slice(key.length + 1);
      values[key] = value && getFlagType(definitions, key) === 'number' ? Number(value) : value;
    }
  }
  return { enabled, included: Object.keys(values), values };
}
