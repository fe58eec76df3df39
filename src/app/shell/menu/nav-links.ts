/** The sections that the side menu highlights. Those that are full paths are also its links. */
export enum NavLinks {
  Home = 'home',
  CheckIn = 'check-in',
  MyTrips = 'my-trips',
  MyTripsOffline = '/tabs/my-trips-offline',
  Book = 'booking',
  FlightStatus = 'flight-status',
  OnboardExperience = '/tabs/onboard-experience',
  OnboardMenu = '/tabs/onboard-experience/onboard-menu',
  Loyalty = 'loyalty',
  Other = 'other',
}

/** Sections by a part of the address. The first match counts. */
const SECTIONS: readonly [string, NavLinks][] = [
  ['/tabs/home', NavLinks.Home],
  ['/tabs/check-in', NavLinks.CheckIn],
  ['/tabs/my-trips', NavLinks.MyTrips],
  ['/tabs/booking', NavLinks.Book],
  ['/tabs/flight-status', NavLinks.FlightStatus],
  ['/tabs/loyalty', NavLinks.Loyalty],
  ['/tabs/onboard-experience', NavLinks.OnboardExperience],
];

/** The section that a page belongs to. */
export function navLinkOf(url: string): NavLinks {
  if (url === '/') return NavLinks.Home;
  if (url === '/tabs/wifi-info') return NavLinks.OnboardExperience;
  return SECTIONS.find(([fragment]) => url.includes(fragment))?.[1] ?? NavLinks.Other;
}
