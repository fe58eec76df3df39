import type { Wire } from '../kernel/call';
import { clock } from './clock';
import { CardApplication } from './member/card-application';
import { Companions } from './member/companions';
import { Credits } from './member/credits';
import { Points } from './member/points';
import { Preferences } from './member/preferences';
import type { Profile } from './member/profile';
import { newProfile } from './member/profile';
import { Standing } from './member/standing';
import { Wallet } from './member/wallet';
import { readToken } from './tokens';

/** In what a test member differs from a traveller for whom everything goes well. */
export interface Habits {
  /** Seconds that the identity tokens live. */
  tokenLife?: number;
  /** The code with which the gateway answers every log-out. */
  logoutCode?: string;
  /** The reservation system has no person for this member. */
  noPerson?: boolean;
  /** The code with which the gateway answers every consent to the use of personal data. */
  consentCode?: string;
}

/** With what an account begins. */
export interface Account {
  /** Identifiers, numbers and keys are made of it. */
  number: number;
  /** The address that signs in; the contact address stands in the profile. */
  email: string;
  /** Absent where another provider signs in. */
  password?: string;
  profile?: Wire;
  /** Who somebody is who signs in as this demo member. */
  about?: string;
  habits?: Habits;
  /** Where the account signs in: "auth0" with a password, else the name of another provider. */
  provider?: string;
}

/** A traveller with an account. */
export class Member {
  readonly id: string;
  readonly customerNumber: string;
  /** The Tavry Rewards account. */
  readonly programNumber: string;
  /** The identity provider's name for the account. */
  readonly subject: string;
  /** The reservation system's names for the account and for the person behind it. */
  readonly userKey: string;
  readonly personKey: string;
  readonly email: string;
  readonly password: string | undefined;
  readonly about: string;
  readonly habits: Habits;
  readonly createdAt = clock.iso();
  readonly profile: Profile;
  readonly companions: Companions;
  readonly preferences = new Preferences();
  readonly wallet = new Wallet();
  readonly addresses: Record<string, unknown>[] = [];
  /** Codes of trips that somebody else has booked and the member has added to the own ones. */
  readonly addedTrips = new Set<string>();
  readonly credits = new Credits();
  readonly points = new Points();
  readonly standing: Standing;
  /** Of an employee of the airline. */
  employeeId: string | null = null;
  /** Holds the airline's credit card. */
  isCardHolder = false;
  /** The bank would give that card at once. */
  isPreapproved = false;
  readonly cardApplication = new CardApplication();
  personalInfoVerified = true;
  /** To the use of personal data, as it stands on record. */
  consent: Record<string, unknown> | null = null;
  guardianConsent: { consent: boolean; userId: string } | null = null;

  constructor({ number, email, password, profile, about = '', habits = {}, provider = 'auth0' }: Account) {
    this.id = String(number);
    this.customerNumber = String(3_001_000_000 + number);
    this.programNumber = String(2_100_000_000 + number);
    this.subject = `${provider}|${number}`;
    this.userKey = opaque('user', number);
    this.personKey = opaque('person', number);
    this.companions = new Companions(this.id);
    this.standing = new Standing(number, this.points);
    this.email = email;
    this.password = password;
    this.about = about;
    this.habits = habits;
    const emailsAttributes = [{ address: email, emailType: 'P' }];
    this.profile = newProfile(this.id, this.id, { emailsAttributes, loyaltyNumber: this.programNumber, ...profile });
  }

  get firstName() {
    return this.profile.firstName ?? '';
  }

  get lastName() {
    return this.profile.lastName ?? '';
  }

  /** A card that is granted stands among the member's own at once. */
  decideOnCard(decision: string) {
    this.cardApplication.decide(decision);
    if (decision !== 'A') return;
    this.isCardHolder = true;
    const accountName = JSON.stringify({ first: this.firstName, last: this.lastName });
    const expiration = `${clock.date().getUTCFullYear() + 3}-12-31`;
    const accountNumber = `427091${this.programNumber}`;
    this.wallet.add({ accountNumber, accountName, expiration, paymentMethodCode: 'VB', default: true });
  }
}

/** A key that tells nothing and holds characters that an address does not take as they are. */
const opaque = (kind: string, number: number) => `${Buffer.from(`${kind}/${number}`).toString('base64')}/+`;

interface Credentials {
  email?: string;
  password?: string;
}

/** The travellers with an account. */
export class Members {
  constructor(readonly list: Member[]) {}

  /** Whose identity token this is; nobody's when it has run out. */
  ofBearer(bearer: string | undefined): Member | undefined {
    const claims = readToken(bearer);
    return claims && this.list.find((member) => member.subject === claims.sub);
  }

  byEmail(email = ''): Member | undefined {
    return this.list.find((member) => member.email === email.trim().toLowerCase());
  }

  byProgramNumber(programNumber: string): Member | undefined {
    return this.list.find((member) => member.programNumber === programNumber);
  }

  signIn({ email, password }: Credentials): Member | undefined {
    const member = this.byEmail(email);
    return password && member?.password === password ? member : undefined;
  }

  /** Opens an account, of which nothing is known yet but the address; none for an address in use or a weak password. */
  signUp({ email = '', password = '' }: Credentials): Member | undefined {
    const groups = [/[a-z]/, /[A-Z]/, /[0-9]/, /[^a-zA-Z0-9]/].filter((group) => group.test(password)).length;
    if (!/^\S+@\S+$/.test(email.trim()) || this.byEmail(email) || password.length < 8 || groups < 3) return undefined;
    return this.open({ email: email.trim().toLowerCase(), password });
  }

  open(account: Omit<Account, 'number'>): Member {
    const member = new Member({ number: 1001 + this.list.length, ...account });
    member.personalInfoVerified = false;
    this.list.push(member);
    return member;
  }
}
