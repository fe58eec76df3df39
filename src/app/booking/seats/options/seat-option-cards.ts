import { BundleCode, BUNDLES } from '../../../core/model/booking/bundles';
import { SeatType } from '../../../core/seats/seat-class';

/** The features of a seat. */
export enum SeatFeatures {
  PITCH = 'PITCH',
  USB_AND_USB_C_POWER = 'USB_AND_USB_C_POWER',
  FREE_SNACKS = 'FREE_SNACKS',
  PURCHASE_SNACKS = 'PURCHASE_SNACKS',
  ONE_TWENTY_VOLT_POWER = 'ONE_TWENTY_VOLT_POWER',
  TWO_X_TWO_CONFIG = 'TWO_X_TWO_CONFIG',
  LEG_REST_AND_RECLINE = 'LEG_REST_AND_RECLINE',
  IN_SEAT_STORAGE = 'IN_SEAT_STORAGE',
}

interface SeatFeature {
  description: string;
  type: SeatFeatures;
}

export interface SeatOptionCard {
  /** The blue of the bundle that includes the seat. */
  colorThemeHex: string;
  imageSrc: string;
  title: string;
  seatDescription: string;
  seatFeatureDescription: string;
  seatFeatures: readonly SeatFeature[];
}

const power = { description: 'USB and USB-C Power Ports', type: SeatFeatures.USB_AND_USB_C_POWER };
const snacksForSale = { description: 'Snack and Drinks Available for Purchase', type: SeatFeatures.PURCHASE_SNACKS };

/** The power outlets on A220s without Velmar seats. */
export const NON_VELMAR_POWER_DESCRIPTION = '110v Outlet and USB-A Port';

export const SEAT_FEATURES_BY_TYPE: Readonly<Record<SeatType, readonly SeatFeature[]>> = {
  [SeatType.FirstClass]: [
    { description: '39" of Seat Pitch', type: SeatFeatures.PITCH },
    power,
    { description: 'Complimentary Snacks and Drinks (Including Alcohol)', type: SeatFeatures.FREE_SNACKS },
    { description: '2x2 Configuration', type: SeatFeatures.TWO_X_TWO_CONFIG },
    { description: '120-V AC Power', type: SeatFeatures.ONE_TWENTY_VOLT_POWER },
    { description: 'Generous Recline', type: SeatFeatures.LEG_REST_AND_RECLINE },
    { description: 'In Seat Storage', type: SeatFeatures.IN_SEAT_STORAGE },
  ],
  [SeatType.ExtraLegroom]: [{ description: '33" of Seat Pitch', type: SeatFeatures.PITCH }, power, snacksForSale],
  [SeatType.Standard]: [{ description: '30" of Seat Pitch', type: SeatFeatures.PITCH }, power, snacksForSale],
};

export const SEAT_OPTION_CARDS: Readonly<Record<SeatType, SeatOptionCard>> = {
  [SeatType.FirstClass]: {
    colorThemeHex: BUNDLES[BundleCode.QIREST].color,
    imageSrc: 'assets/images/business-class.svg',
    title: SeatType.FirstClass,
    seatDescription: 'Fly up front in our First Class seat with complimentary snacks and beverages, including alcohol.',
    seatFeatureDescription: '',
    seatFeatures: SEAT_FEATURES_BY_TYPE[SeatType.FirstClass],
  },
  [SeatType.ExtraLegroom]: {
    colorThemeHex: BUNDLES[BundleCode.QIRER].color,
    imageSrc: 'assets/images/premium-economy.svg',
    title: SeatType.ExtraLegroom,
    seatDescription: 'Score more space to spread out with 33 inches of legroom.',
    seatFeatureDescription: 'Buy-on-board snacks and beverages available in-flight.',
    seatFeatures: SEAT_FEATURES_BY_TYPE[SeatType.ExtraLegroom],
  },
  [SeatType.Standard]: {
    colorThemeHex: BUNDLES[BundleCode.QIRA].color,
    imageSrc: 'assets/images/economy.svg',
    title: SeatType.Standard,
    seatDescription: 'Get to where you want to go in our most affordable seat with 30 inches of legroom.',
    seatFeatureDescription: 'Buy-on-board snacks and beverages available in-flight.',
    seatFeatures: SEAT_FEATURES_BY_TYPE[SeatType.Standard],
  },
};
