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

/** How a test member differs from a traveller for whom everything works. */
export interface Habits {
  /** How many seconds the identity tokens are valid. */
  tokenLife?: number;
  /** The code with which the gateway refuses every log-out. */
  logoutCode?: string;
  /** The reservation system has no record of this member. */
  noPerson?: boolean;
  /** The code with which the gateway refuses every consent to the use of personal data. */
  consentCode?: string;
}

/** The data that a new account starts with. */
export interface Account {
  /** The member's identifiers, numbers and keys are made from it. */
  number: number;
  /** The address for signing in. The contact address is in the profile. */
  email: string;
  /** Missing if another provider handles the login. */
  password?: string;
  profile?: Wire;
  /** A description of this demo member, for developers who choose whom to sign in as. */
  about?: string;
  habits?: Habits;
  /** "auth0" for an account with a password, otherwise the name of the provider that handles the login. */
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
  /** Codes of trips that somebody else has booked and the member has added to the list. */
  readonly addedTrips = new Set<string>();
  readonly credits = new Credits();
  readonly points = new Points();
  readonly standing: Standing;
  /** Only employees of the airline have one. */
  employeeId: string | null = null;
  /** Holds the airline's credit card. */
  isCardHolder = false;
  /** The bank would approve that card at once. */
  isPreapproved = false;
  readonly cardApplication = new CardApplication();
  personalInfoVerified = true;
  /** The recorded consent to the use of personal data. */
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

  /** Records the bank's decision. A granted card is in the member's wallet at once. */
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

/** An opaque key, with characters that must be escaped in an address. */
const opaque = (kind: string, number: number) => `${Buffer.from(`${kind}/${number}`).toString('base64')}/+`;

interface Credentials {
  email?: string;
  password?: string;
}

/** All travellers with an account. */
export class Members {
  constructor(readonly list: Member[]) {}

  /** The owner of an identity token, or nobody if it has expired. */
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

  /** Opens an account that has only an email address. Returns nothing if the address is in use or the password is weak. */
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
