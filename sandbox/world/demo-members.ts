import { Member } from './members';
import type { Account } from './members';

/** Every demo member signs in with it. */
const PASSWORD = 'BlueSky-7';

/** The day on which somebody of this age had the last birthday, half a year ago. */
function bornYearsAgo(years: number) {
  const day = new Date();
  day.setUTCFullYear(day.getUTCFullYear() - years, day.getUTCMonth() - 6, 15);
  return day.toISOString().slice(0, 10);
}

/** The members that one may sign in as, one for each way in which the app must behave. */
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
  add('Maya Kline', 'Tavry 2, two stored cards, companions', {
    ...woman('1990-06-21', '6175550187'),
    preferredOrigin: 'BOS',
    seat: 'window',
    travelDocumentsAttributes: [{ number: 'TT1234567', documentTypeCode: 'K' }],
  });
  add('Noah Bennett', 'member without a level', man('1988-03-14', '6175550114'));
  add('Priya Raman', 'Tavry 1, holds the Tavro Easy card', { ...woman('1993-11-02', '3035550162'), preferredOrigin: 'DEN' });
  add('Luis Ortega', 'Tavry 3, benefits to choose', { ...man('1979-01-30', '5125550139'), preferredOrigin: 'AUS', seat: 'aisle' });
  add('Grace Whitfield', 'Tavry Club, called Gigi', { ...woman('1967-09-08', '2065550128'), preferredFirstName: 'Gigi' });
  add('Ben Carter', 'unknown to the reservation system', man('1999-12-24'), { habits: { noPerson: true } });
  add('Ivy Chen', 'eleven years old, without a guardian’s consent', woman(bornYearsAgo(11)));
  add('Omar Haddad', 'whose log-out the gateway refuses', man('1984-07-17'), { habits: { logoutCode: 'H1' } });
  add('Tess Lindgren', 'whose identity tokens live 90 seconds', woman('1995-04-05'), { habits: { tokenLife: 90 } });
  add('Gus Marino', '', man('1991-02-11'), { provider: 'google-oauth2', password: undefined }).personalInfoVerified = false;
  return list;
}

const person = (gender: string) => (birthdate: string, phone?: string) => ({
  gender,
  birthdate,
  phoneNumbersAttributes: phone ? [{ number: phone, phoneType: 'Mobile', countryCode: '+1' }] : [],
});
const woman = person('Female');
const man = person('Male');
