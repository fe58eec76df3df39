import type { Wire } from '../../kernel/call';
import { stubbornCard, unstorableCard } from '../special-cases';

/** A card on the reservation system's record of a person. */
export interface StoredCard {
  key: string;
  /** The full number, because the sandbox's cards behave according to it. Answers contain only the last four digits. */
  number: string;
  accountName: string;
  /** The last day on which the card is valid. */
  expiration: string;
  isDefault: boolean;
  /** "VI", "MC", "AX", "DS", or "VB" for the airline's own. */
  code: string;
}

/** The cards that a person has stored. Methods return false if they refuse something. */
export class Wallet {
  readonly cards: StoredCard[] = [];

  /** A card that is already stored keeps its key and gets the new details. */
  add({ accountNumber, accountName, expiration, paymentMethodCode, ...payment }: Wire): StoredCard | false {
    const number = String(accountNumber).replace(/\D/g, '');
    if (number === unstorableCard.number || !number) return false;
    const known = this.cards.find((card) => card.number === number);
    const key = known?.key ?? `${crypto.randomUUID().slice(0, 8)}/=`;
    const card = { key, number, accountName, expiration, isDefault: false, code: paymentMethodCode ?? 'Other' };
    if (known) Object.assign(known, card);
    else this.cards.push(card);
    if (payment.default) this.makeDefault(key);
    return known ?? card;
  }

  change(key: string, change: Wire): boolean {
    const card = this.changeable(key);
    if (!card) return false;
    card.accountName = change.accountName ?? card.accountName;
    card.expiration = change.expiration ?? card.expiration;
    if (change.default) this.makeDefault(key);
    else if (change.default === false) card.isDefault = false;
    return true;
  }

  remove(key: string): boolean {
    const card = this.changeable(key);
    if (card) this.cards.splice(this.cards.indexOf(card), 1);
    return !!card;
  }

  private changeable(key: string) {
    return this.cards.find((card) => card.key === key && card.number !== stubbornCard.number);
  }

  private makeDefault(key: string) {
    for (const card of this.cards) card.isDefault = card.key === key;
  }
}
