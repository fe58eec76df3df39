/** The tabs of the tab bar; `Other` is any page that has no button there. */
export enum TabName {
  Home = 'home',
  MyTrips = 'my-trips',
  MyTripsOffline = 'my-trips-offline',
  Booking = 'booking',
  Profile = 'profile',
  More = 'more',
  Other = '',
}
