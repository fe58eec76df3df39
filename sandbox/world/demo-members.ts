import { clock } from './clock';
import { levels } from './levels';
import { Member } from './members';
import type { Account } from './members';
import { stubbornCard } from './special-cases';

/** The password of every demo member. */
const PASSWORD = 'BlueSky-7';

/** The birth date of somebody who turned this age half a year ago. */
function bornYearsAgo(years: number) {
  const day = clock.date();
  day.setUTCFullYear(day.getUTCFullYear() - years, day.getUTCMonth() - 6, 15);
  return day.toISOString().slice(0, 10);
}

/** The members that a developer can sign in as, one for each case that the app must handle. */
export function demoMembers(): Member[] {
  const list: Member[] = [];
  const add = (name: string, about: string, profile: object, account?: Partial<Account>) => {
    const [firstName = '', lastName = ''] = name.split(' ');
    const email = `${firstName.toLowerCase()}@tavro.example`;
    const member = new Member({
      number: 1001 + list.length,
      email,
      password: PASSWORD,
      about,
      profile: { firstName, lastName, ...profile },
      ...account,
    });
    list.push(member);
    return member;
  };

  const maya = add('Maya Kline', 'Tavry 2, two stored cards, companions, flight credits', {
    ...woman('1990-06-21', '6175550187'),
    preferredOrigin: 'BOS',
    seat: 'window',
    travelDocumentsAttributes: [{ number: 'TT1234567', documentTypeCode: 'K' }],
  });
  maya.preferences.smsOperations = 'ENABLED';
  maya.isPreapproved = true;
  maya.standing.reach(2, 34_200);
  choose(maya, 'TQPT');
  maya.points.remember(12_480, 23);
  maya.credits.add(84.2, 200);
  maya.credits.add(45, 30);
  maya.wallet.add({ ...card('Maya', 'Kline', '4111111111111111', 'VI', 2), default: true });
  maya.wallet.add(card('Maya', 'Kline', '5555555555554444', 'MC', 1));
  maya.addresses.push(home('1 Pier Road', 'Apt 4', 'Boston', 'MA', '02210'));
  maya.companions.describe({ firstName: 'Theo', lastName: 'Kline', ...man(bornYearsAgo(7)) });
  maya.companions.describe({ firstName: 'Lily', lastName: 'Kline', ...woman(bornYearsAgo(1)) });

  const noah = add('Noah Bennett', 'member without a level', man('1988-03-14', '6175550114'));
  noah.preferences.smsOperations = 'PENDING';
  noah.points.remember(640, 2);
  maya.companions.link(noah);

  const priya = add('Priya Raman', 'Tavry 1, holds the Tavro Easy card', { ...woman('1993-11-02', '3035550162'), preferredOrigin: 'DEN' });
  priya.isCardHolder = true;
  priya.standing.reach(1, 17_900);
  priya.points.remember(28_150, 9);
  priya.wallet.add({ ...card('Priya', 'Raman', '4270910000001003', 'VB', 3), default: true });

  const luis = add('Luis Ortega', 'Tavry 3, a benefit to choose, an expired card', {
    ...man('1979-01-30', '5125550139'),
    preferredOrigin: 'AUS',
    seat: 'aisle',
  });
  luis.standing.reach(3, 71_400);
  choose(luis, 'BDDY');
  luis.points.remember(51_300, 18);
  luis.wallet.add(card('Luis', 'Ortega', '378282246310005', 'AX', -1));
  luis.wallet.add(card('Luis', 'Ortega', stubbornCard.number, 'VI', 2));

  const grace = add('Grace Whitfield', 'Tavry Club, called Gigi, three benefits to choose', {
    ...woman('1967-09-08', '2065550128'),
    preferredFirstName: 'Gigi',
  });
  grace.standing.reach(4, 131_000);
  grace.points.remember(214_000, 24);

  add('Ben Carter', 'unknown to the reservation system', man('1999-12-24'), { habits: { noPerson: true } });
  add('Ivy Chen', 'eleven years old, without a guardian’s consent', woman(bornYearsAgo(11)));
  add('Omar Haddad', 'can’t log out, because the gateway refuses it', man('1984-07-17'), { habits: { logoutCode: 'H1' } });
  add('Tess Lindgren', 'has identity tokens that last only 90 seconds', woman('1995-04-05'), { habits: { tokenLife: 90 } });
  add('Gus Marino', '', man('1991-02-11'), { provider: 'google-oauth2', password: undefined }).personalInfoVerified = false;

  const rosa = add('Rosa Vidal', 'lives in Mexico; her consent to the use of her data is refused', woman('1986-05-19', '6175550171'), {
    habits: { consentCode: 'U0' },
  });
  rosa.addresses.push({ ...home('12 Calle Coral', '', 'Cancún', 'ROO', '77500'), countryCode: 'MX' });

  const hana = add('Hana Sato', 'six trips, each in a different state, one with her family', {
    ...woman('1985-10-12', '3035550176'),
    preferredOrigin: 'DEN',
  });
  hana.standing.reach(1, 12_300);
  hana.points.remember(8_900, 12);
  add('Ken Sato', 'Hana’s husband; her trip doesn’t have his member number yet', man('1987-05-02'));
  add('Iris Novak', 'can’t check in, for a different reason on each trip', woman('1982-04-08'));
  add('Joel Park', 'a trip abroad with his family, and a trip on the watch list', man('1989-09-19'));
  add('Vera Lund', 'has oversold flights', woman('1981-08-23'));
  add('Dario Ricci', 'on board, with wifi in his bundle', man('1992-06-03'));
  add('Nina Falk', 'an employee of the airline, on board', woman('1990-12-11')).employeeId = 'E2047';
  add('Nora Lindqvist', 'has flights that the airline has changed, each in a different way', woman('1982-02-17', '3035550119'));

  const elena = add('Elena Marsh', 'a family to book for, points, a stored card and no trip yet', {
    ...woman('1987-04-23', '6175550193'),
    preferredOrigin: 'BOS',
  });
  elena.points.remember(15_000, 8);
  elena.wallet.add({ ...card('Elena', 'Marsh', '4111111111111111', 'VI', 3), default: true });
  elena.addresses.push(home('18 Linden Street', '', 'Boston', 'MA', '02118'));
  elena.companions.describe({ firstName: 'Owen', lastName: 'Marsh', ...man('1985-08-30') });
  elena.companions.describe({ firstName: 'Ruby', lastName: 'Marsh', ...woman(bornYearsAgo(7)) });

  add('Arlo Finch', 'will miss a connection', man('1990-08-14'));
  add('Beth Quinn', 'can’t fly the second half of a trip', woman('1984-03-27'));
  add('Cora Nash', 'has a boarding pass for a cancelled flight', woman('1996-12-05'));
  add('Evan Stone', 'leaves within a day and hasn’t paid yet', man('1978-07-19'));
  add('Otto Berg', 'has trips from a travel agency, on standby, with a group and without flexibility', man('1983-06-27', '3035550155'));
  return list;
}

/** Chooses the benefit with this code for the member's first choice. */
function choose({ standing }: Member, code: string) {
  const [choice] = standing.choices;
  const offer = levels[choice!.level]!.offers.find((each) => each.code === code);
  standing.choose(choice!.id, offer!.uuid);
}

/** A card that expires at the end of this month, this many years from now. */
function card(first: string, last: string, accountNumber: string, paymentMethodCode: string, years: number) {
  const today = clock.date();
  const expiration = new Date(Date.UTC(today.getUTCFullYear() + years, today.getUTCMonth() + 1, 0)).toISOString().slice(0, 10);
  return { accountNumber, accountName: JSON.stringify({ first, last }), expiration, paymentMethodCode, default: false };
}

const home = (lineOne: string, lineTwo: string, city: string, provinceState: string, postalCode: string) => ({
  personAddressKey: 'aG9tZQ==/1',
  default: false,
  lineOne,
  lineTwo,
  lineThree: null,
  countryCode: 'US',
  provinceState,
  city,
  postalCode,
  addressTypeCode: 'C',
});

const person = (gender: string) => (birthdate: string, phone?: string) => ({
  gender,
  birthdate,
  phoneNumbersAttributes: phone ? [{ number: phone, phoneType: 'Mobile', countryCode: '+1' }] : [],
});
const woman = person('Female');
const man = person('Male');
