/*
 * Adds services to the stays of a booking, changing the booking in place. A member's level brings
 * services for every guest, while a better bundle is first offered and then applied: upgradesFor
 * lists the next bundle per guest and journey, and upgrade takes one of these entries and finds
 * the stays again by its two keys.
 */
import type { Booking, Stay } from './booking';
import { scheduleOf } from './booking';
import type { BundleCode } from './bundles';
import { bundlesFor, bundleServices } from './bundles';
import { levels } from './levels';
import { addService, hasService, serviceKey } from './special-services';

/** Gives every guest the services that come with the member's level, free of charge and with a note that says so. */
export function addLevelServices(booking: Booking, level: number) {
  for (const journey of booking.journeys)
    for (const { segment, guest, services } of journey.stays)
      for (const code of levels[level]!.services)
        if (!services.some((service) => service.code === code)) addService(booking, serviceKey(segment, code, guest, 0), 'Loyalty Benefit');
}

interface Upgrade {
  journeyKey: string;
  passengerKey: string;
  from: BundleCode;
  to: BundleCode;
}

/** Which guests could get the next better bundle, and on which journey. */
export function upgradesFor(booking: Booking): Upgrade[] {
  return booking.journeys.flatMap((journey) => {
    const bundles = bundlesFor(scheduleOf(journey));
    return booking.guests.flatMap(({ key }) => {
      const from = journey.stays.find(({ guest }) => guest === key)?.bundle;
      // Relies on the order of the list, from lesser to better bundles. For a bundle that isn't
      // listed indexOf gives -1, so without the includes check the first bundle would be offered.
      const to = from && bundles.includes(from) && bundles[bundles.indexOf(from) + 1];
      return from && to ? [{ journeyKey: journey.key, passengerKey: key, from, to }] : [];
    });
  });
}

export function upgrade(booking: Booking, { journeyKey, passengerKey, to }: Upgrade) {
  const stays = booking.journeys.find(({ key }) => key === journeyKey)?.stays ?? [];
  // Leaves out what the stay already has, so that no service is listed twice.
  const add = (stay: Stay, code: string) => !hasService(stay, code) && stay.services.push({ code, note: null });
  for (const stay of stays.filter(({ guest }) => guest === passengerKey)) {
    stay.bundle = to;
    stay.isUpgraded = true;
    bundleServices[to].forEach((code) => add(stay, code));
  }
}
