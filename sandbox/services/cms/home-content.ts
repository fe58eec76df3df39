import { collection, entry, picture, richText } from './model';

const site = 'https://www.tavroairways.example';

/** The editors' content on the home page and the search pages. */
export function homeContent(address: string) {
  const image = (name: string, description: string) => picture(address, name, description);
  const promo = { promoLocation: 'HOME_PAGE', promoType: 'REGULAR_PROMO', variation: 'with-cta', layout: 'image-right' };
  const pictures = (name: string, imageDescription: string) => ({ image32: image(name, ''), image169: image(name, ''), imageDescription });
  return {
    skinnyBanner: [
      entry('SkinnyBanner', 'springRoutes', {
        title: 'Spring routes',
        text: 'Two new ways south, from May on.',
        linkText: 'See routes',
        linkUrl: `${site}/routes`,
        operationalAlert: false,
      }),
      entry('SkinnyBanner', 'winterInDenver', {
        title: 'Winter in Denver',
        text: 'Snow in Denver may delay flights today.',
        linkText: 'Travel alerts',
        linkUrl: `${site}/support`,
        operationalAlert: true,
        relevantStations: 'DEN,COS',
      }),
    ],
    promoCodeBanner: [
      entry('PromoCodeBanner', 'sky20', {
        bannerText: 'Take 20% off your fare.',
        promoCode: 'SKY20',
        detailsCollection: collection([
          entry('PromoCodeDetail', 'sky20what', {
            header: 'What it covers',
            paragraphText: 'The base fare of every guest on a new trip. Taxes, seats and bags stay as they are.',
          }),
          entry('PromoCodeDetail', 'sky20how', { header: 'How to use it', paragraphText: 'Enter the code at checkout.' }),
        ]),
      }),
    ],
    bookingAppUpdate: [
      entry('BookingAppUpdate', 'appUpdateNotice', {
        title: 'A new version is here',
        message: 'Update the app to keep your boarding passes working.',
        updateButtonText: 'Update',
        cancelButtonText: 'Not now',
        ios: { url: `${site}/app/ios`, minVersion: '1.0.0' },
        android: { url: `${site}/app/android`, minVersion: '1.0.0' },
      }),
    ],
    bundleModal: [
      entry('BundleModal', 'noFlexFare', { bundleType: 'No Flex Fare', bundlePerks: ['Personal item', 'Seat assigned at check-in'] }),
      entry('BundleModal', 'qira', { bundleType: 'Qira', bundlePerks: ['Change or cancel anytime', 'Carry-on', 'Standard seat'] }),
      entry('BundleModal', 'qirer', {
        bundleType: 'Qirer',
        bundlePerks: ['Change or cancel anytime', 'Checked bag', 'Carry-on', 'Extra legroom seat', 'Free WiFi'],
      }),
      entry('BundleModal', 'qirest', {
        bundleType: 'Qirest',
        bundlePerks: ['Change or cancel anytime', 'Two checked bags', 'Carry-on', 'Velmar seat', 'Free WiFi'],
      }),
    ],
    singlePromoBanner: [
      entry('SinglePromoBanner', 'weekendByTheSea', {
        ...promo,
        ...pictures('beach', 'Waves under a red sun'),
        headerEyebrow: 'This month',
        headerTitle: 'A weekend by the sea',
        promotionText: 'Nonstop, and home for dinner on Sunday.',
        fareEyebrow: 'From',
        fareAmount: '$59',
        fareText: 'one way',
        ctaText: 'Find flights',
        ctaLink: '/booking',
        finePrint: 'Taxes included. Seats at this fare are limited.',
        colorTheme: 'light-blue',
      }),
      entry('SinglePromoBanner', 'desertSky', {
        ...promo,
        ...pictures('desert', 'A cactus in the evening'),
        headerTitle: 'Clear nights in Phoenix',
        promotionText: 'Stars you don’t see at home.',
        fareAmount: '$79',
        fareText: 'one way',
        ctaText: 'Find flights',
        ctaLink: '/booking?origin=BOS&destination=PHX',
        colorTheme: 'tan',
      }),
    ],
    secondaryPromoComponents: [
      // An entry that its editor has withdrawn.
      null,
      entry('SecondaryPromoComponents', 'mountainDays', {
        title: 'Up where it’s cool',
        body: 'Denver has the mountains, we have the seats.',
        cardLink: '/booking',
        image: image('mountains', 'Snow on two peaks'),
      }),
      entry('SecondaryPromoComponents', 'cityNights', {
        title: 'City lights',
        body: 'Chicago after dark, back the day after.',
        cardLink: '/booking',
        image: image('city', 'Towers in the evening'),
      }),
      entry('SecondaryPromoComponents', 'familySeats', {
        title: 'Sit together',
        body: 'Families find their seats side by side, at no charge.',
        cardLink: `${site}/support`,
        image: image('family', 'A family with a bag'),
        evergreen: true,
      }),
      entry('SecondaryPromoComponents', 'roomAndFlight', {
        title: 'A room by the sea?',
        body: 'Add a hotel to your flight and pay less for both.',
        cardLink: '/booking',
        restrictionText: 'Terms apply',
        restrictionLink: `${site}/terms`,
        image: image('beach', 'Waves under a red sun'),
        evergreen: true,
      }),
    ],
    homeOurPerks: [
      entry('HomeOurPerks', 'noFees', {
        title: 'Plans change',
        body: 'So can your flight, without a fee.',
        cardLink: `${site}/support`,
        image: image('route', 'A way from one point to another'),
        colorTheme: 'light-blue',
      }),
      entry('HomeOurPerks', 'moreRoom', {
        title: 'Room for knees',
        body: 'More space in every row.',
        cardLink: `${site}/seats`,
        image: image('seats', 'Three wide seats'),
        colorTheme: 'light-blue',
      }),
      entry('HomeOurPerks', 'windowSeat', {
        title: 'A seat with a view',
        body: 'Every row has a window of its own.',
        cardLink: `${site}/fleet`,
        image: image('window', 'The wing seen through a window'),
        colorTheme: 'light-blue',
      }),
    ],
    homeAboutUs: [
      entry('HomeAboutUs', 'aboutUs', {
        promotionType: 'REGULAR_PROMO',
        title: 'We fly where others change planes',
        text: richText('Smaller airports, shorter ways, kinder mornings.'),
        ctaText: 'About us',
        ctaLink: `${site}/about`,
        image: image('route', ''),
        position: 'left',
        backgroundColor: 'blue',
      }),
    ],
    homePageSearchHeader: [entry('HomePageSearchHeader', 'searchHeader', { title: 'Where to next?' })],
    frontPageRouteMap: [
      entry('FrontPageRouteMap', 'routeMapOfTheYear', {
        title: 'Where we fly',
        subtitle: 'Nonstop, most of the time',
        routeMapImage: picture(address, 'route-map'),
        destinationUrls: {},
      }),
    ],
    crisisBanner: [
      entry('CrisisBanner', 'storm', {
        title: 'Storm',
        subtitle: 'Flights on the coast',
        description: 'Change your flight free of charge.',
        display: false,
        solemnMode: false,
      }),
    ],
    newsletterSignup: [
      entry('NewsletterSignup', 'newsletter', {
        title: 'Fares before others know',
        description: 'One letter a week.',
        buttonText: 'Sign up',
        disclaimer: 'Leave at any time.',
      }),
    ],
    flightSearchMedia: [
      entry('FlightSearchMedia', 'searchMedia', {
        header: 'Where to next?',
        imageSrcDesktop: image('beach', ''),
        imageSourceMobile: image('beach', ''),
        videoSourceMobile: { ...image('beach', ''), url: `${address}/cms/films/beach.mp4` },
      }),
    ],
    staticSearchMedia: [
      entry('StaticSearchMedia', 'staticMedia', {
        mainTextDesktop: 'Where to next?',
        mainTextMobile: 'Where to next?',
        imageSourceDesktop: image('mountains', ''),
        imageSourceMobile: image('mountains', ''),
      }),
    ],
  };
}
