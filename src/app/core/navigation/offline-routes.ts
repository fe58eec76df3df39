import type { Location } from '@angular/common';
import type { Navigation, NavigationBehaviorOptions, Router } from '@angular/router';
import { Flows } from '../model/booking/booking-codes';
import { flowOf } from './flow';
import { MobileMyTripsRoutes, MobileOtherRoutes } from './routes';

const { Base, Booking, OfflineBase, OfflineBooking } = MobileMyTripsRoutes;

/** The page with the device's copy of My Trips or of a trip. Undefined for all other pages, including those that change a trip. */
export function savedCopyOf(url: string): string | undefined {
  const path = url.split(/[?#]/)[0]!;
  if (path === String(Base)) return url.replace(Base, OfflineBase);
  // "modify" and "cancel" look like the code of a trip.
  const isTrip = path.startsWith(`${Booking}/`) && /^\w+$/.test(path.split('/')[4]!) && flowOf(url) === Flows.NewBooking;
  return isTrip ? url.replace(Booking, OfflineBooking) : undefined;
}

/** The same page for trips stored on the device, or else the offline page. A page that changes a trip leads to that trip. */
export function getOfflineRoute(url: string): string {
  if (!url.includes(Base)) return MobileOtherRoutes.Offline;
  const recordLocator = new URLSearchParams(url.split('?')[1]).get('recordLocator');
  return recordLocator ? `${OfflineBooking}/${recordLocator}` : (savedCopyOf(url) ?? OfflineBase);
}

/** Marks the way back to a page that was replaced, which the traveller hasn't asked for anew. */
export const BACK_ONLINE = 'back online';

/** Notes in the browser's history which page is missing, so that the offline page can lead there once the network is back. */
export const inPlaceOf = (url: string): NavigationBehaviorOptions => ({ state: { replaced: url } });

/** Whether the offline page only stands in for the page at `url` until the network is back. */
export const isReplacedForNow = ({ extras }: Navigation, url: string) => !!extras.replaceUrl && extras.state?.['replaced'] === url;

/** Opens the offline page for a traveller who has asked for something that needs the network. Afterwards it leads back to `url`. */
export const openOfflinePage = (router: Router, url = router.url) => router.navigateByUrl(MobileOtherRoutes.Offline, inPlaceOf(url));

/** Whether the offline page has only taken the place of the page at `url`, to which it leads back once the network is there. */
export const isReplacedOffline = (url: string, router: Router, location: Location) => getOnlineRoute(router.url, location) === url;

/** Where the page at `url` leads once the airline can be reached. Undefined for pages that aren't about a missing network. */
export function getOnlineRoute(url: string, location: Location): string | undefined {
  if (url.startsWith(OfflineBase)) return url.replace(OfflineBase, Base);
  if (!url.startsWith(MobileOtherRoutes.Offline)) return undefined;
  return (location.getState() as { replaced?: string } | null)?.replaced ?? MobileOtherRoutes.Home;
}
