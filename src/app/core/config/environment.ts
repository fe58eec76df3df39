/** A build's settings: hosts, keys, identifiers and switches, in blocks that services inject by their tokens. */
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
  contacts: Contacts;
  privacyPolicyUrl: string;
  /** The service for map styles and tiles. */
  mapTilesUrl: string;
  /** Nothing is monitored without a key. `beacon` is the host for reports from browsers; the tokens are for the phone apps. */
  newRelicConfig: {
    accountID: string;
    licenseKey: string;
    applicationID: string;
    beacon: string;
    iosToken: string;
    androidToken: string;
  };
  /** The destination of crash reports; none are sent without it. */
  crashReportsDsn: string;
}

/**
 * Where travellers reach the airline and the partners whom the app names. Sites have a scheme and no slash at the end. Phone numbers are
 * written as travellers read them, unless another form is given.
 */
export interface Contacts {
  webSite: string;
  /** The site of the airline's policies and terms. */
  documentSite: string;
  careersSite: string;
  /** The site of the form for requests about personal data. */
  dataRequestSite: string;
  carRentalSite: string;
  winePartnerSite: string;
  insurerSite: string;
  /** The site of the insurer's policies. */
  insurancePlanSite: string;
  email: string;
  /** What the account service stores for members without an email address. */
  placeholderEmail: string;
  /** The number for text messages: "+1" and ten digits. */
  textNumber: string;
  hotelSupportPhone: string;
  hotelRebookingPhone: string;
}

/** A single shared object: two defaults are written into it at run time. */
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
    clientId: string;
    domain: string;
    connection?: string;
    /** The prefix of the airline's own claims in an access token, such as "/customer_number". */
    claimsOrigin: string;
  };
  /** The address of the bot check's script. */
  turnstileScript: string;
  /** If empty, the pages skip the bot check. */
  turnstileSiteKey: string;
  warnBeforeExpirationMilliseconds?: number;
  vexaHotelServiceBaseUrlOverride?: string;
  vexaHotelPciServiceBaseUrlOverride?: string;
}

export interface CmsSettings {
  host: string;
  /** The host of the editors' pictures. */
  imageHost: string;
  /** The hosts whose videos the editors may embed. */
  videoHosts: readonly string[];
  space: string;
  environment: string;
  accessToken: string;
  /** The fixed entries that the app requests by identifier. */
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
  /** The airline's page that forwards applicants to the issuer. */
  redirectUrl: string;
  pciPostBackUrl: string;
  offers: { CHECKOUT: { channel: string; offerStrategy: string } };
  referrerIds?: { prescreen: string; fullApp: string };
}

/** The payment partners: the URLs of their scripts, and the airline's identifiers there. */
export interface PaymentPartnersConfig {
  applePay: { script: string };
  googlePay: { script: string; merchantId: string };
  /** The airline's identifier at both wallets: "merchant." and its web domain. */
  walletMerchantId: string;
  /** The airline's legal name. */
  merchantName: string;
  payMonthly: { script: string; accountId: string; apiKey: string };
  /** Identifies the device for the fraud screening. */
  deviceCollectorScript: string;
  /** Monitors the payment pages. The script is one of the app's own assets; there is none if this is empty. */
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
  /** The name of the cabin's wifi, and the address of its portal in a browser. */
  networkName: string;
  /** The site of the sponsors who pay for wifi. */
  sponsoredAccessUrl: string;
  IFELink: string;
}
