import { appPage, collection, entry, picture, richText } from './model';

/** Pages that editors build from blocks, newest first. */
export function landingPages(address: string) {
  const card = (id: string, title: string, body: string, name: string, cardLink: string) =>
    entry('SecondaryPromoComponents', id, { title, body: richText(body), cardLink, image: picture(address, name), imageAltText: title });
  const page = (slug: string, id: string, headerTitle: string, headerText: string, blocks: unknown[]) =>
    entry('LandingPage', id, {
      slug,
      headerTitle,
      headerText,
      pageTitle: headerTitle,
      backgroundColor: 'white',
      seoMetadata: entry('SeoMetadata', `${id}Seo`, {
        pageTitle: headerTitle,
        pageDescription: headerText,
        noIndex: true,
      }),
      landingPageSubcomponentsCollection: collection(blocks),
    });
  return {
    landingPage: [
      page('wifi-onboard-experience', 'wifiOnboardExperiencePage', 'While you’re up here', 'Something to eat, something to see.', [
        entry('FiftyFiftyComponent', 'onboardMenuBlock', {
          title: 'Snacks and drinks',
          eyebrowText: 'Onboard menu',
          text: richText('Coffee, water and a snack are on us. The rest comes at a fair price.'),
          ctaText: 'See the menu',
          ctaLink: appPage(address, '/onboard-experience/onboard-menu'),
          image: picture(address, 'menu'),
          imageAltText: 'A coffee and a snack',
          position: 'left',
          backgroundColor: 'blue',
        }),
        entry('ThreeAcrossComponent', 'onboardCardsBlock', {
          backgroundColor: 'white',
          textComponentReference: entry('TextSectionComponent', 'onboardCardsText', {
            title: 'For the next trip',
            backgroundColor: 'white',
          }),
          cardComponentsCollection: collection([
            card('onboardSea', 'By the sea', 'Waves, and nothing else.', 'beach', appPage(address, '/booking')),
            card('onboardPeaks', 'In the mountains', 'Air that wakes you up.', 'mountains', appPage(address, '/booking')),
            card('onboardCity', 'In the city', 'Lights until late.', 'city', appPage(address, '/booking')),
          ]),
        }),
      ]),
      page('connect-to-wifi', 'connectToWifiLandingPage', 'Still not connected?', 'Three things that help.', [
        entry('TextSectionComponent', 'connectToWifiText', {
          title: 'Try this',
          text: richText(
            'Turn WiFi off and on again.',
            'Forget the network and choose it anew.',
            'Turn off any VPN until you are connected.',
          ),
          backgroundColor: 'blue',
        }),
        entry('FiftyFiftyComponent', 'connectToWifiBlock', {
          title: 'Movies need no connection',
          text: richText('They come from the aircraft itself.'),
          image: picture(address, 'wifi'),
          imageAltText: 'An aircraft with a signal',
          backgroundColor: 'white',
        }),
      ]),
    ],
  };
}
