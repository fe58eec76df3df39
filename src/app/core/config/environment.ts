/** One build's settings: hosts, keys, identifiers and switches, in blocks that services get by their tokens. */
export interface Environment {
  production: boolean;
  kvqConfig: KvqConfig;
  cmsConfig: CmsSettings;
  travelCommerceConfig: { baseUrl: string };
  barclaysConfig: BarclaysConfig;
  growthBookConfig: { apiHost: string; clientKey: string };
  paymentPartnersConfig: PaymentPartnersConfig;
  disableAppUpdateCheck: boolean;
  customerContactDbConfig: { baseUrl: string };
  gladlyConfig: GladlySettings;
  viasatConfig: ViasatConfig;
  privacyPolicyUrl: string;
  /** The service of the styles and tiles that maps are drawn from. */
  mapTilesUrl: string;
  /** Without a key nothing is monitored; `beacon` is the host that takes a browser's reports, the tokens are those of the phones' apps. */
  newRelicConfig: {
    accountID: string;
    licenseKey: string;
    applicationID: string;
    beacon: string;
    iosToken: string;
    androidToken: string;
  };
  /** Where crash reports go; none are sent without it. */
  crashReportsDsn: string;
}

/** Shared by every holder: two defaults are written into it at run time. */
export interface KvqConfig {
  envName: string;
  dotRezBaseUrl: string;
  vexaApiGatewayBaseUrl: string;
  vexaPciApiGatewayBaseUrl: string;
  bookingCommitPollSettings?: {
    maxPollDurationMilliseconds: number;
    startPollDelayMilliseconds: number;
    pollIntervalMilliseconds: number;
  };
  platform: string;
  version: string;
  auth0Config: {
    audience: string;
    cacheLocation: 'localstorage' | 'memory';
    clientId: string;
    domain: string;
    connection?: string;
    /** Stands in front of the airline's own claims in an access token, such as "/customer_number". */
    claimsOrigin: string;
  };
  /** Empty: the pages skip the bot check. */
  turnstileSiteKey: string;
  warnBeforeExpirationMilliseconds?: number;
  vexaHotelServiceBaseUrlOverride?: string;
  vexaHotelPciServiceBaseUrlOverride?: string;
}

export interface CmsSettings {
  host: string;
  /** Stands in the address of every picture that the editors put in. */
  imageHost: string;
  space: string;
  environment: string;
  accessToken: string;
  /** The fixed entries that the app asks for by identifier. */
  entries: {
    appAd: string;
    emailSignUp: string;
    appUpdate: string;
    cobrandForCardholders: string;
    cobrandForCardholdersTest: string;
    cobrandForOthers: string;
    cobrandForOthersTest: string;
  };
}

export interface BarclaysConfig {
  appBaseUrl: string;
  /** The airline's page that leads applicants on to the issuer. */
  redirectUrl: string;
  pciPostBackUrl: string;
  offers: { CHECKOUT: { channel: string; offerStrategy: string } };
  referrerIds?: { prescreen: string; fullApp: string };
}

/** Those who take payments with the airline: where their scripts stand, and how they know the airline. */
export interface PaymentPartnersConfig {
  applePay: { script: string };
  googlePay: { script: string; merchantId: string };
  /** The airline at both wallets: "merchant." and its web domain. */
  walletMerchantId: string;
  /** The airline's legal name. */
  merchantName: string;
  payMonthly: { script: string; accountId: string; apiKey: string };
  /** Tells the fraud screening of the device. */
  deviceCollectorScript: string;
  /** Watches over the payment pages; a script of the app's own assets, none where it is empty. */
  integrityMonitorScript: string;
}

export interface GladlySettings {
  gladlyApi: string;
  gladlyOrgId: string;
  gladlyChatAppId: string;
  cdnUrl: string;
  /** The help-centre article that explains a special service, by its code. */
  mappedArticles: Readonly<Partial<Record<string, string>>>;
  env: 'PROD' | 'STAGING';
}

export interface ViasatConfig {
  MSIBaseUrl: string;
  pollingDelayMilliseconds: number;
  pollingIntervalMillisecond: number;
  esiPollingIntervalMillisecond: number;
  upgradedPolicy: string;
  sponsoredInternetPolicy: string;
  promotedServicesPolicy: string;
  /** Of the cabin's wifi, and the address of its portal in a browser. */
  networkName: string;
  /** The site of the sponsors who pay for wifi. */
  sponsoredAccessUrl: string;
  IFELink: string;
}
