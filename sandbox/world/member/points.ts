import { clock } from '../clock';

export interface Transaction {
  id: string;
  type: 'Accrual' | 'Redemption' | 'Adjustment';
  points: number;
  /** A trip's record locator, or another source of the points. */
  reference: string | null;
  created: string;
}

/** A member's TavroPoints. The balance is the sum of the ledger. */
export class Points {
  /** Newest first. */
  readonly ledger: Transaction[] = [];
  private readonly claimed = new Set<string>();

  get balance(): number {
    return this.ledger.reduce((sum, { points }) => sum + points, 0);
  }

  earn(
    points: number,
    reference: string | null,
    type: Transaction['type'] = 'Accrual',
    created = clock.date(),
    id: string = crypto.randomUUID(),
  ) {
    this.ledger.push({ id, type, points, reference, created: created.toISOString() });
    this.ledger.sort((a, b) => b.created.localeCompare(a.created));
  }

  /** Returns false and takes nothing if there are too few. */
  spend(points: number, recordLocator: string | null): boolean {
    if (points > this.balance) return false;
    this.earn(-points, recordLocator, 'Redemption');
    return true;
  }

  /** Redeems a certificate: "TP" and its number of points, valid once. Returns the reason if it is refused. */
  claim(certificate: string): string | undefined {
    const amount = /^TP(\d{3,5})$/.exec(certificate)?.[1];
    if (!amount) return "We don't recognize this certificate number.";
    if (this.claimed.has(certificate)) return 'This certificate has already been claimed.';
    this.claimed.add(certificate);
    this.earn(Number(amount), certificate, 'Adjustment');
    return undefined;
  }

  /** Fills the ledger with flights and promotions of the past two years that add up to this balance. */
  remember(balance: number, count: number) {
    const today = clock.now();
    for (let i = 0; i < count; i++) {
      const day = new Date(today - (i + 1) * 29 * 24 * 3600_000);
      // Some entries are a partner's promotion or a trip that earned nothing.
      const locator = ((i + 7) * 1_679_616_019).toString(36).slice(0, 6).toUpperCase();
      if (i % 6 === 4) this.earn(500, 'PROMO-17', 'Accrual', day);
      else this.earn(i % 6 === 2 ? 0 : 180 + ((i * 97) % 340), locator, 'Accrual', day);
    }
    if (balance) this.earn(balance - this.balance, null, 'Adjustment', new Date(today - (count + 1) * 29 * 24 * 3600_000));
  }
}
