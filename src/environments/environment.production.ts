import { version } from '../../package.json';
import type { CmsSettings, Environment, GladlySettings } from '../app/core/config/environment';
import type names from './production-settings.json';

/** JSON text, which the build fills in from the environment variables listed in production-settings.json. */
declare const TAVRO_SETTINGS: string;

const settings = JSON.parse(TAVRO_SETTINGS) as Record<keyof typeof names, string>;

/** Connects the app to the airline's real services. */
export const environment: Environment = {
  production: true,
  kvqConfig: {
    envName: 'production',
    dotRezBaseUrl: `${settings.GATEWAY_URL}/digital-api/external/api`,
    vexaApiGatewayBaseUrl: settings.GATEWAY_URL,
    vexaPciApiGatewayBaseUrl: settings.PCI_GATEWAY_URL,
    bookingCommitPollSettings: {
      maxPollDurationMilliseconds: 90_000,
      startPollDelayMilliseconds: 0,
      pollIntervalMilliseconds: 2000,
    },
    platform: 'mobile',
    version,
    auth0Config: {
      audience: settings.GATEWAY_URL,
      clientId: settings.IDENTITY_CLIENT_ID,
      domain: settings.IDENTITY_DOMAIN,
      connection: settings.IDENTITY_CONNECTION,
      claimsOrigin: settings.IDENTITY_CLAIMS_ORIGIN,
    },
    turnstileScript: settings.BOT_CHECK_SCRIPT,
    turnstileSiteKey: settings.BOT_CHECK_SITE_KEY,
  },
  cmsConfig: {
    host: settings.CMS_HOST,
    imageHost: settings.CMS_IMAGE_HOST,
    videoHosts: settings.VIDEO_HOSTS.split(' '),
    space: settings.CMS_SPACE,
    environment: 'master',
    accessToken: settings.CMS_ACCESS_TOKEN,
    entries: JSON.parse(settings.CMS_ENTRIES) as CmsSettings['entries'],
  },
  travelCommerceConfig: { baseUrl: `${settings.GATEWAY_URL}/tc/external` },
  barclaysConfig: {
    appBaseUrl: settings.CARD_APPLICATION_URL,
    redirectUrl: `${settings.WEB_SITE}/barclays-redirect`,
    pciPostBackUrl: `${settings.PCI_GATEWAY_URL}/barclays-card/postback`,
    offers: { CHECKOUT: { channel: 'BOOKING_PURCHASE_PATH', offerStrategy: 'IPS' } },
  },
  growthBookConfig: { apiHost: settings.FLAGS_HOST, clientKey: settings.FLAGS_CLIENT_KEY },
  paymentPartnersConfig: {
    applePay: { script: settings.APPLE_PAY_SCRIPT },
    googlePay: { script: settings.GOOGLE_PAY_SCRIPT, merchantId: settings.GOOGLE_PAY_MERCHANT },
    walletMerchantId: settings.WALLET_MERCHANT,
    merchantName: settings.MERCHANT_NAME,
    payMonthly: { script: settings.PAY_MONTHLY_SCRIPT, accountId: settings.PAY_MONTHLY_ACCOUNT, apiKey: settings.PAY_MONTHLY_KEY },
    deviceCollectorScript: settings.DEVICE_COLLECTOR_SCRIPT,
    integrityMonitorScript: settings.INTEGRITY_MONITOR_SCRIPT,
  },
  disableAppUpdateCheck: false,
  customerContactDbConfig: { baseUrl: settings.CUSTOMER_CONTACT_URL },
  gladlyConfig: {
    gladlyApi: settings.CHAT_API_URL,
    gladlyOrgId: settings.CHAT_ORGANISATION,
    gladlyChatAppId: settings.CHAT_APP_ID,
    cdnUrl: settings.CHAT_CDN_URL,
    mappedArticles: JSON.parse(settings.HELP_ARTICLES) as GladlySettings['mappedArticles'],
    env: 'PROD',
  },
  viasatConfig: {
    MSIBaseUrl: settings.PORTAL_URL,
    pollingDelayMilliseconds: 2000,
    pollingIntervalMillisecond: 30_000,
    esiPollingIntervalMillisecond: 3000,
    upgradedPolicy: 'QzvPedPremium',
    sponsoredInternetPolicy: 'QzvPedSi',
    promotedServicesPolicy: 'QzvPedPs',
    networkName: settings.PORTAL_NETWORK,
    sponsoredAccessUrl: settings.PORTAL_SPONSORED_URL,
    IFELink: settings.PORTAL_ENTERTAINMENT_URL,
  },
  contacts: {
    webSite: settings.WEB_SITE,
    documentSite: settings.DOCUMENT_SITE,
    careersSite: settings.CAREERS_SITE,
    dataRequestSite: settings.DATA_REQUEST_SITE,
    carRentalSite: settings.CAR_RENTAL_SITE,
    winePartnerSite: settings.WINE_PARTNER_SITE,
    insurerSite: settings.INSURER_SITE,
    insurancePlanSite: settings.INSURANCE_PLAN_SITE,
    email: settings.CONTACT_EMAIL,
    placeholderEmail: settings.PLACEHOLDER_EMAIL,
    textNumber: settings.TEXT_NUMBER,
    hotelSupportPhone: settings.HOTEL_SUPPORT_PHONE,
    hotelRebookingPhone: settings.HOTEL_REBOOKING_PHONE,
  },
  mapTilesUrl: settings.MAP_TILES_URL,
  privacyPolicyUrl: settings.PRIVACY_POLICY_URL,
  newRelicConfig: {
    accountID: settings.MONITORING_ACCOUNT,
    licenseKey: settings.MONITORING_LICENSE_KEY,
    applicationID: settings.MONITORING_APPLICATION,
    beacon: settings.MONITORING_BEACON,
    iosToken: settings.MONITORING_IOS_TOKEN,
    androidToken: settings.MONITORING_ANDROID_TOKEN,
  },
  crashReportsDsn: settings.CRASH_REPORTS_DSN,
};
