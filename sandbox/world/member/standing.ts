import { clock } from '../clock';
import type { Offer } from '../levels';
import { levels, numbersOf } from '../levels';
import type { Points } from './points';

/** The choice of one benefit, which a member gets for reaching a level in a year. */
interface Choice {
  id: number;
  /** The number of the level: 2, 3 or 4. */
  level: number;
  year: string;
  /** The chosen benefit. The choice is final. */
  benefit?: { id: number; offer: Offer };
}

/** A bundle upgrade that was used for one guest on one journey. */
interface AppliedUpgrade {
  recordLocator: string;
  journeyKey: string;
  passengerKey: string;
}

/** A member's level in Tavry Rewards, and the benefits that came with it. */
export class Standing {
  level = 0;
  qualifyingPoints = 0;
  readonly choices: Choice[] = [];
  readonly upgrades: string[] = [];
  readonly appliedUpgrades: AppliedUpgrade[] = [];

  constructor(
    private readonly accountNumber: number,
    private readonly points: Points,
  ) {}

  /** A level lasts until the end of the next year. */
  get levelEnds() {
    return `${clock.date().getUTCFullYear() + 1}-12-31T23:59:59Z`;
  }

  reach(level: number, qualifyingPoints: number) {
    this.level = level;
    this.qualifyingPoints = qualifyingPoints;
    const year = String(clock.date().getUTCFullYear());
    for (const { levelId, upgrades, offers } of levels.slice(0, level + 1)) {
      this.addUpgrades(upgrades);
      if (offers.length) this.choices.push({ id: this.accountNumber * 100 + this.choices.length + 1, level: levelId - 1, year });
    }
  }

  /** Returns false if the choice has already been made, or if the offer belongs to another level. */
  choose(choiceId: number, uuid: string): boolean {
    const choice = this.choices.find(({ id }) => id === choiceId);
    const offer = choice && levels[choice.level]?.offers.find((each) => each.uuid === uuid);
    if (!choice || !offer || choice.benefit) return false;
    choice.benefit = { id: choice.id + 50, offer };
    if (offer.code === 'BNDL') this.addUpgrades(offer.quantity);
    if (offer.code === 'TQPT') this.points.earn(numbersOf(offer).amount ?? 0, 'SELECT-BENEFIT');
    return true;
  }

  /** Uses up a bundle upgrade. Returns false if the member has none with this id. */
  redeem(benefitId: string, applied: AppliedUpgrade): boolean {
    const at = this.upgrades.indexOf(benefitId);
    if (at < 0) return false;
    this.upgrades.splice(at, 1);
    this.appliedUpgrades.push(applied);
    return true;
  }

  private addUpgrades(count: number) {
    for (let i = 0; i < count; i++) this.upgrades.push(crypto.randomUUID());
  }
}
