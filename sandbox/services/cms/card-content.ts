import { entry, picture, richText } from './model';

/** Texts about the Tavro Easy card, for its holders and for everybody else. */
export function cardContent(address: string) {
  const image = picture(address, 'card', 'The Tavro Easy card');
  const apply = `${address}/card/credit-card/apply`;
  const terms = { restrictionText: 'Terms apply', restrictionLink: `${address}/card/credit-card/terms` };
  const banner = {
    variation: 'with-cta',
    layout: 'image-right',
    colorTheme: 'dark-blue',
    image32: image,
    image169: image,
    imageDescription: 'The Tavro Easy card',
    ...terms,
  };
  const fifty = (id: string, isHolder: boolean) =>
    entry('Cobrand5050Component', id, {
      entryTitle: id,
      eyebrowText: richText('Tavro Easy card'),
      title: richText(isHolder ? 'Your card flies with you' : '50,000 points are a long way'),
      text: richText(
        isHolder ? 'Earn up to 10 times the points on every flight.' : 'Apply in a minute, and use the card on this very trip.',
      ),
      buttonCopy: isHolder ? 'See your perks' : 'Apply now',
      buttonLink: isHolder ? 'https://www.tavroairways.example/card' : apply,
      image,
      imageAltText: 'The Tavro Easy card',
      termsText: terms.restrictionText,
      termsLink: terms.restrictionLink,
    });
  return {
    singlePromoBanner: [
      entry('SinglePromoBanner', 'inflightCardApply', {
        ...banner,
        promoLocation: 'INFLIGHT_PAGE',
        promoType: 'COBRAND_APPLY',
        offerId: 'inflight',
        headerTitle: 'Free WiFi while you apply',
        promotionText: 'The Tavro Easy card takes a minute, the flight takes longer.',
        ctaText: 'Apply now',
        ctaLink: `${apply}?from=inflight`,
      }),
    ],
    cobrandSkinnyBanner: [
      ['COBRAND_APPLY', 'Your next trip, sooner', 'The Tavro Easy card earns points on every coffee.', 'Apply now', apply],
      [
        'COBRAND_EARN',
        'Thanks for flying with your card',
        'It earns up to 10 times the points.',
        'Book a flight',
        'https://www.tavroairways.example/booking',
      ],
      ['REGULAR_PROMO', 'Points never looked this good', 'Every flight earns them.', '', ''],
    ].map(([contentType = '', header = '', text = '', ctaText, ctaLink]) =>
      entry('CobrandSkinnyBanner', `skinny${contentType}`, {
        contentType,
        offerHeader: richText(header),
        offerSubcopy: richText(text),
        ctaText,
        ctaLink,
        termsLinkText: terms.restrictionText,
        termsLinkUrl: terms.restrictionLink,
        image,
      }),
    ),
    availabilityPromo: [
      entry('AvailabilityPromo', 'resultsApply', {
        promoType: 'COBRAND_APPLY',
        headerTitle: 'Pay less for this trip',
        subtitle: 'After approval for the Tavro Easy card.',
        statementCreditAmount: 100,
        tavroPointsAmount: 50_000,
        ...terms,
      }),
      entry('AvailabilityPromo', 'resultsEarn', {
        promoType: 'COBRAND_EARN',
        headerTitle: 'This trip earns 10X',
        subtitle: 'Pay with your Tavro Easy card.',
        iconsAndBenefits: '- Free checked bag\n- Priority boarding',
        ...terms,
      }),
    ],
    cobrandPaymentPageContent: ['APPLY', 'PREAPPROVED_APPLY', 'PENDING', 'APPROVED', 'EARN'].map((contentState) =>
      entry('CobrandPaymentPageContent', `payment${contentState}`, {
        contentState,
        image,
        ...paymentTexts[contentState],
        termsApplyText: terms.restrictionText,
        termsApplyUrl: terms.restrictionLink,
      }),
    ),
    cobrand5050Component: [
      fifty('cobrandForCardholders', true),
      fifty('cobrandForCardholdersTest', true),
      fifty('cobrandForOthers', false),
      fifty('cobrandForOthersTest', false),
    ],
  };
}

const offer = {
  offerId: 'checkout',
  bonusTavroPoints: 50_000,
  bonusTavroPointsSubtext: 'TavroPoints',
  statementCredit: 100,
  statementCreditSubtext: 'Statement credit',
  iconsAndBenefits1stHeader: 'On this trip',
  iconsAndBenefits1st: '- Free checked bag\n- Priority boarding',
  iconsAndBenefits2ndHeader: 'On every trip',
  iconsAndBenefits2nd: '- Up to 10 times the points',
  inputPriceLabel: 'Your trip',
  discountPriceLabel: 'Statement credit',
  finalPriceLabel: 'After credit',
  ctaText: 'Apply now',
  finePrint: 'Subject to credit approval.',
};
const paymentTexts: Record<string, object> = {
  APPLY: { ...offer, normalHeader: 'Pay less for this trip', headerSubtext: 'Apply in a minute, and use the card right here.' },
  PREAPPROVED_APPLY: { ...offer, normalHeader: 'You’re preapproved', headerSubtext: 'Accept the card, and use it right here.' },
  PENDING: { normalHeader: 'The bank is looking at your application', headerSubtext: 'You can pay with another card meanwhile.' },
  APPROVED: { normalHeader: 'Welcome to the card', headerSubtext: 'It’s ready to pay for this trip.' },
  EARN: { normalHeader: 'This trip earns 10X', headerSubtext: 'Pay with your Tavro Easy card.' },
};
