/**
 * Pairs the paths of the app's pages with their titles. The tables are written the other way
 * round, with each title followed by its paths, because many pages share a title across flows;
 * `titled` flattens them into a list of pairs. `PageTitlesService.setTitle` looks for the current
 * path in the list it is given, then in `internationalHubTitles` with the route prefix put in
 * front of each path. Only an exact match counts, and the first one wins, so a path listed under
 * two titles would get the earlier one. A path found in neither list gets the airline's name
 * alone.
 */
export interface PageTitle {
  /** Without query parameters. */
  path: string;
  /**
   * The service adds a separator and the airline's name when it sets the document's title, so
   * entries leave the name out.
   */
  title: string;
}

/**
 * Makes one entry for each path, in the order written. The two paths under "Adjust Journey", for
 * example, become two entries with that same title, while `Guests` gives just one. A title with an
 * empty list would give none. Since the titles are object keys, each can stand only once in a
 * table: a new page with an existing title belongs in that title's list.
 */
const titled = (groups: Record<string, string[]>): PageTitle[] =>
  Object.entries(groups).flatMap(([title, paths]) => paths.map((path) => ({ path, title })));

// Analytics also identifies the pages by these titles.

export const appPageTitles = titled({
  'Personal Details': ['/tabs/profile/personal-details'],
  Companions: ['/tabs/profile/companions'],
  'Payment Methods': ['/tabs/profile/payment-methods'],
  'Adjust Journey': ['/tabs/my-trips/trip/adjust-journey/outbound', '/tabs/my-trips/trip/adjust-journey/return'],
  'Adjust Journey Summary': ['/tabs/my-trips/trip/adjust-journey/new-flights'],
  Seats: ['/tabs/my-trips/trip/adjust-journey/seats', '/tabs/booking/seats', '/tabs/check-in/seats', '/tabs/my-trips/trip/modify/seats'],
  Bags: ['/tabs/my-trips/trip/adjust-journey/bags', '/tabs/booking/bags', '/tabs/check-in/bags', '/tabs/my-trips/trip/modify/bags'],
  Extras: [
    '/tabs/my-trips/trip/adjust-journey/extras',
    '/tabs/booking/extras',
    '/tabs/my-trips/trip/modify/extras',
    '/tabs/my-trips/trip/acknowledge-changes/extras',
  ],
  'Summary and Pay': [
    '/tabs/my-trips/trip/adjust-journey/payment',
    '/tabs/booking/payment',
    '/tabs/check-in/payment',
    '/tabs/my-trips/trip/modify/payment',
    '/tabs/my-trips/trip/acknowledge-changes/payment',
  ],
  'Booking Confirmation': [
    '/tabs/my-trips/trip/adjust-journey/success',
    '/tabs/booking/success',
    '/tabs/my-trips/trip/modify/success',
    '/tabs/my-trips/trip/cancel/success',
    '/tabs/my-trips/trip/reimburse/success',
    '/tabs/my-trips/trip/acknowledge-changes/success',
  ],
  'Flight Select': [
    '/tabs/my-trips/trip/adjust-journey/select-flights',
    '/tabs/my-trips/trip/cancel/select-flights',
    '/tabs/my-trips/trip/reimburse/select-flights',
  ],
  'Flight Search Results': [
    '/tabs/booking/availability/outbound',
    '/tabs/booking/availability/outbound/bundle',
    '/tabs/booking/availability/return',
    '/tabs/booking/availability/return/bundle',
  ],
  Guests: ['/tabs/booking/passengers'],
  'Check in': ['/tabs/check-in/search', '/tabs/check-in/guest-info', '/tabs/check-in/acknowledge', '/tabs/check-in/at-counter'],
  'Boarding Passes': ['/tabs/check-in/boarding-passes'],
  'Bid Compensation': ['/tabs/check-in/bid-compensation'],
  'Bid Flight Select': ['/tabs/check-in/bid-flight-select'],
  'Bid Confirm': ['/tabs/check-in/bid-confirm'],
  'Bid Success': ['/tabs/check-in/bid-success'],
  'My Trips': ['/tabs/my-trips'],
  Assistance: ['/tabs/my-trips/trip/modify/assistance'],
  Summary: ['/tabs/my-trips/trip/cancel/new-flights', '/tabs/my-trips/trip/reimburse/new-flights'],
  'Search Flight Status': ['/tabs/flight-status'],
  'Flight Status Details': ['/tabs/flight-status/details'],
});

/** The pages for travel documents, which exist in two flows. Their paths don't include the tabs' prefix. */
export const internationalHubTitles = titled({
  'International Hub': ['/check-in/international-hub', '/my-trips/trip/international-hub'],
  Passport: ['/check-in/international-hub/passport', '/my-trips/trip/international-hub/passport'],
  'Emergency Contact': ['/check-in/international-hub/emergency-contact', '/my-trips/trip/international-hub/emergency-contact'],
  'Destination Address': ['/check-in/international-hub/destination-address', '/my-trips/trip/international-hub/destination-address'],
  'Additional Documents': ['/check-in/international-hub/additional-documents', '/my-trips/trip/international-hub/additional-documents'],
});
