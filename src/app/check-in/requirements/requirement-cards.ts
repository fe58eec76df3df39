import type { TimaticBookingRequirements } from '../../core/booking/my-trips-documents';

export type TravelRequirements = NonNullable<TimaticBookingRequirements['timaticBookingRequirements']>;
type RequiredItem = NonNullable<TravelRequirements['sharedItems']>[number];

/** A requirement of the destination that the traveller has to acknowledge. */
export interface RequirementCard extends RequiredItem {
  itemKey: string;
  headline: string;
  /** `ALL_TRAVELERS`, or names separated by commas. */
  travelers: string;
  /** Whether to show whom it concerns. A lone guest knows. */
  showBadge: boolean;
  isAcknowledged: boolean;
}

export const ALL_TRAVELERS = 'All travelers';

const HEADLINES: Readonly<Partial<Record<string, string>>> = {
  Forms: 'Entry Form',
  Visa: 'Entry Authorization',
  Travel: 'Proof of Onward Travel',
  Passport: 'Passport Requirements',
  Health: 'Health Requirements',
};

interface Entry {
  item: RequiredItem;
  names: string[];
  isShared: boolean;
}

/** Builds one card for each text, however many guests it applies to, in the order of first appearance. */
export function buildRequirementCards({ sharedItems, passengerResults }: TravelRequirements): RequirementCard[] {
  const guests = (passengerResults ?? []).filter(({ errorCode }) => !errorCode);
  const entries = new Map<string, Entry>();
  const keyOf = ({ title, description }: RequiredItem) => `${title ?? ''}::${description ?? ''}`;
  for (const item of sharedItems ?? []) entries.set(keyOf(item), { item, names: [], isShared: true });
  for (const { passengerName: name, items } of guests) {
    for (const item of items ?? []) {
      const entry = entries.get(keyOf(item)) ?? { item, names: [], isShared: false };
      entries.set(keyOf(item), entry);
      if (name && !entry.isShared && !entry.names.includes(name)) entry.names.push(name);
    }
  }
  let unnamed = 0;
  return [...entries.values()].map(({ item, names, isShared }) => ({
    ...item,
    itemKey: item.itemKey || `card-${unnamed++}`,
    headline: HEADLINES[item.title ?? ''] ?? item.title ?? '',
    travelers: isShared || !names.length || names.length === guests.length ? ALL_TRAVELERS : names.join(', '),
    showBadge: guests.length > 1,
    isAcknowledged: false,
  }));
}

export const allCardsAcknowledged = (cards: readonly RequirementCard[]) =>
  cards.length > 0 && cards.every(({ isAcknowledged }) => isAcknowledged);

/** Expects what is recorded for each guest and lap infant. */
export function isAcknowledgedByAll(status: Readonly<Record<string, boolean>>) {
  const all = Object.values(status);
  return all.length > 0 && all.every(Boolean);
}

/** The part of its address that a link shows. */
export function urlHost(text: string): string {
  try {
    return new URL(text).host || text;
  } catch {
    return text;
  }
}
