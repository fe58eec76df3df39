/*
 * Builds a complete environment in which the app's back ends, partner scripts and content all hang
 * off one base address, each under a path of its own. The two gateway prefixes are computed first,
 * and the blocks then extend them or the address itself. Each call returns a new object, but all
 * of them share the one table of help articles. That table is a constant declared below the
 * function, so the function can be called only once this module has finished loading.
 */
import { version } from '../../../../package.json';
import { SsrCode } from '../model/booking/ssr-codes';
import type { Environment } from './environment';

/** The settings for using the airline's services on this machine, which run at `address`. */
export function sandboxEnvironment(address: string): Environment {
  // `address` needs its scheme and must not end in a slash, because each path is appended with a
  // slash of its own. For an address A, the gateway is `A/gateway`, `dotRezBaseUrl` becomes
  // `A/gateway/digital-api/external/api`, and the travel commerce base becomes
  // `A/gateway/tc/external`.
  const gateway = `${address}/gateway`;
  // Card data has a separate prefix, which is also the base of the card issuer's post-back:
  // `A/pci/barclays-card/postback` for an address A. Whatever serves the address has to answer
  // under both prefixes.
  const pciGateway = `${address}/pci`;
  return {
    production: false,
    kvqConfig: {
      envName: 'test',
      dotRezBaseUrl: `${gateway}/digital-api/external/api`,
      vexaApiGatewayBaseUrl: gateway,
      vexaPciApiGatewayBaseUrl: pciGateway,
      platform: 'mobile',
      version,
      auth0Config: {
        audience: 'sandbox-audience',
        clientId: 'sandbox-client-id',
        domain: `${address}/identity`,
        connection: 'sandbox-travellers',
        claimsOrigin: 'https://www.tavroairways.example',
      },
      turnstileScript: `${address}/partners/turnstile/api.js`,
      turnstileSiteKey: '',
    },
    cmsConfig: {
      host: `${address}/cms`,
      imageHost: `${address}/cms/pictures`,
      videoHosts: ['www.youtube.com', 'www.youtube-nocookie.com'],
      space: 'tavrosandbox',
      environment: 'staging',
      accessToken: 'sandbox-cms-token',
      entries: {
        appAd: 'appAdvertisement',
        emailSignUp: 'emailSignUp',
        appUpdate: 'appUpdateNotice',
        cobrandForCardholders: 'cobrandForCardholders',
        cobrandForCardholdersTest: 'cobrandForCardholdersTest',
        cobrandForOthers: 'cobrandForOthers',
        cobrandForOthersTest: 'cobrandForOthersTest',
      },
    },
    travelCommerceConfig: { baseUrl: `${gateway}/tc/external` },
    barclaysConfig: {
      appBaseUrl: `${address}/card/credit-card`,
      redirectUrl: `${address}/card/barclays-redirect`,
      pciPostBackUrl: `${pciGateway}/barclays-card/postback`,
      offers: { CHECKOUT: { channel: 'BOOKING_PURCHASE_PATH', offerStrategy: 'IPS' } },
    },
    growthBookConfig: { apiHost: `${address}/flags`, clientKey: 'sdk-sandbox' },
    paymentPartnersConfig: {
      applePay: { script: `${address}/partners/apple-pay/sdk.js` },
      googlePay: { script: `${address}/partners/google-pay/pay.js`, merchantId: 'BCR2SANDBOX00001' },
      walletMerchantId: 'merchant.tavroairways.example',
      merchantName: 'Tavro Airways, Inc.',
      payMonthly: {
        script: `${address}/partners/pay-monthly/widget.js`,
        accountId: 'UP-00000000-1',
        apiKey: 'sandboxsandboxsandboxsandboxsandboxsandb',
      },
      deviceCollectorScript: `${address}/partners/screening/collector.js`,
      integrityMonitorScript: '',
    },
    disableAppUpdateCheck: true,
    customerContactDbConfig: { baseUrl: `${address}/contact-db` },
    gladlyConfig: {
      gladlyApi: `${address}/chat/api`,
      gladlyOrgId: 'sandbox-organisation',
      gladlyChatAppId: 'tavroairways.example-InAppChat',
      cdnUrl: `${address}/chat/cdn`,
      mappedArticles: helpArticles,
      env: 'STAGING',
    },
    viasatConfig: {
      MSIBaseUrl: `${address}/portal`,
      pollingDelayMilliseconds: 2000,
      pollingIntervalMillisecond: 30_000,
      esiPollingIntervalMillisecond: 3000,
      upgradedPolicy: 'QzvPedPremium',
      sponsoredInternetPolicy: 'QzvPedSi',
      promotedServicesPolicy: 'QzvPedPs',
      networkName: 'onboard.tavro.example',
      sponsoredAccessUrl: `${address}/portal/sponsored`,
      IFELink: `${address}/portal/entertainment`,
    },
    contacts: {
      webSite: 'https://www.tavroairways.example',
      documentSite: 'https://media.tavroairways.example',
      careersSite: 'https://careers.tavroairways.example',
      dataRequestSite: 'https://privacy.tavroairways.example',
      carRentalSite: 'https://cars.tavroairways.example',
      winePartnerSite: 'https://www.cloudbreakcellars.example',
      insurerSite: 'https://www.trip-protection.example',
      insurancePlanSite: 'https://plans.trip-protection.example',
      email: 'get@tavroairways.example',
      placeholderEmail: 'no-email@tavroairways.example',
      textNumber: '+18005550142',
      hotelSupportPhone: '800-555-0142',
      hotelRebookingPhone: '1-800-555-0187',
    },
    mapTilesUrl: `${address}/tiles`,
    privacyPolicyUrl: `${address}/cms/docs/policies/privacypolicy.pdf`,
    newRelicConfig: { accountID: '', licenseKey: '', applicationID: '', beacon: '', iosToken: '', androidToken: '' },
    crashReportsDsn: '',
  };
}

/** The help centre's article about each special service; some services share one. */
const helpArticles: Readonly<Partial<Record<SsrCode, string>>> = {
  [SsrCode.ServiceAnimal]: 'service-animals',
  [SsrCode.PortableOxygenConcentrator]: 'portable-oxygen',
  [SsrCode.PetInCabin]: 'pets-in-cabin',
  [SsrCode.CarSeat]: 'child-gear',
  [SsrCode.Stroller]: 'child-gear',
  [SsrCode.OtherMedicalDisability]: 'medical-needs',
  [SsrCode.AirportAssistance]: 'airport-assistance',
  [SsrCode.WheelchairTotallyImmobile]: 'wheelchair-to-seat',
  [SsrCode.WheelchairShortDistances]: 'wheelchair-to-gate',
  [SsrCode.WheelchairNoStairs]: 'wheelchair-to-gate',
  [SsrCode.WheelchairStowOnBoard]: 'own-wheelchair',
  [SsrCode.WheelchairManualPower]: 'own-wheelchair',
  [SsrCode.WheelchairDryCell]: 'dry-cell-battery',
  [SsrCode.WheelchairWetCell]: 'wet-cell-battery',
};
