// The requests about guests to the gateway's wifi service. They all go to the same address.

const OUTCOME = '{ errorCode errorMessage }';

/** The reasons for which a device may use the internet. */
export enum WifiAccessType {
  GUEST,
  EMPLOYEE,
  CHARTER,
  WAIVE_WIFI_FEE,
}

/** The reasons for which wifi is free, as shown on the tile. */
export enum WifiPriceLabel {
  BASIC = '',
  BUNDLED = 'Included In Bundle',
  CARDHOLDER = 'Cardmember Perk',
}

/** Where the booking for which wifi is bought comes from. */
export enum WifiLookupSource {
  NextTrip = 'next_trip',
  ManualLookup = 'manual_lookup',
}

export const wifiAlreadyPurchasedMessage = 'WiFi already purchased';

/** There is nothing left to buy, because the trip has wifi and it is paid for. */
export class WifiAlreadyPurchased extends Error {
  constructor() {
    super(wifiAlreadyPurchasedMessage);
  }
}

export const GUEST_WIFI_ACCESS = {
  operationName: 'graphql',
  query: `mutation guestWifiAccess($input: GuestWifiAccessInput!) { guestWifiAccess(input: $input) ${OUTCOME} }`,
};

export const GUEST_WIFI_ACCESS_PUBLIC = {
  operationName: 'graphql',
  query: `mutation GuestWifiAccessPublic($input: GuestWifiAccessPublicInput!) { guestWifiAccessPublic(input: $input) ${OUTCOME} }`,
};

export const EMPLOYEE_WIFI_ACCESS = {
  operationName: 'graphql',
  query: `mutation EmployeeWifiAccess($input: EmployeeWifiAccessInput!) { employeeWifiAccess(input: $input) ${OUTCOME} }`,
};

export const CHARTER_WIFI_ACCESS = {
  operationName: 'graphql',
  query: `mutation CharterWifiAccess($input: CharterWifiAccessInput!) { charterWifiAccess(input: $input) ${OUTCOME} }`,
};

export const PREMIUM_WIFI_OVERRIDE_ACCESS = {
  operationName: 'graphql',
  query: `mutation PremiumWifiOverrideAccess($input: PremiumWifiOverrideAccessInput!) { premiumWifiOverrideAccess(input: $input) ${OUTCOME} }`,
};

export const EMPLOYEE_ELIGIBILITY = {
  operationName: 'graphql',
  query: `query employeeEligibility($recordLocator: String!) {
    employeeEligibility(recordLocator: $recordLocator) { employeeOnBooking errorCode errorMessage }
  }`,
};
