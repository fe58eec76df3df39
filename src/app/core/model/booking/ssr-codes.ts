/** The special services that a guest can request, by the code under which they are booked. */
export enum SsrCode {
  CarryOn = 'COB',
  CheckedBag1 = 'CB1',
  CheckedBag2 = 'CB2',
  CheckedBag3 = 'CB3',
  UnaccompaniedMinor = 'UMNR',
  PremiumEconomySeat = 'PECO',
  FirstClassSeat = 'FRST',
  PetInCabin = 'PETC',
  HearingImpaired = 'DEAF',
  WheelchairShortDistances = 'WCHR',
  WheelchairTotallyImmobile = 'WCHC',
  WheelchairNoStairs = 'WCHS',
  WheelchairDryCell = 'WCBD',
  WheelchairWetCell = 'WCBW',
  WheelchairStowOnBoard = 'WCOB',
  WheelchairManualPower = 'WCMP',
  VisuallyImpaired = 'BLND',
  AirportAssistance = 'DPNA',
  NonEnglishSpeaker = 'LANG',
  PortableOxygenConcentrator = 'PPOC',
  OtherMedicalDisability = 'MEDA',
  ServiceAnimal = 'SVAN',
  CarSeat = 'KID1',
  Stroller = 'KID2',
  Wifi = 'WIFI',
  PriorityBoarding = 'PRTY',
  ExpandedSpace = 'SBLK',
  RefundableToOriginalFormOfPayment = 'OFOP',
  TavroBy = 'TQBY',
  QirerBundleUpgradeAvailability = 'BZUA',
  QirestBundleUpgradeAvailability = 'AZUA',
}

/** For guests who travel with their own wheelchair. */
export const WHEELCHAIR_DEVICE_CODES: readonly SsrCode[] = [
  SsrCode.WheelchairStowOnBoard,
  SsrCode.WheelchairManualPower,
  SsrCode.WheelchairDryCell,
  SsrCode.WheelchairWetCell,
];

/** How far a guest can walk. */
export const MOBILITY_LEVEL_CODES: readonly SsrCode[] = [
  SsrCode.WheelchairNoStairs,
  SsrCode.WheelchairTotallyImmobile,
  SsrCode.WheelchairShortDistances,
];

export const ASSISTANCE_SSR_CODES: readonly SsrCode[] = [
  ...WHEELCHAIR_DEVICE_CODES,
  ...MOBILITY_LEVEL_CODES,
  SsrCode.AirportAssistance,
  SsrCode.HearingImpaired,
  SsrCode.VisuallyImpaired,
  SsrCode.NonEnglishSpeaker,
  SsrCode.PortableOxygenConcentrator,
  SsrCode.OtherMedicalDisability,
  SsrCode.ServiceAnimal,
];

export const CHILD_GEAR_SSR_CODES: readonly SsrCode[] = [SsrCode.CarSeat, SsrCode.Stroller];

export const NON_BAG_EXTRA_SSR_CODES: readonly SsrCode[] = [SsrCode.Wifi, SsrCode.PetInCabin, SsrCode.RefundableToOriginalFormOfPayment];

export const BAG_SSR_CODES: readonly SsrCode[] = [SsrCode.CarryOn, SsrCode.CheckedBag1, SsrCode.CheckedBag2, SsrCode.CheckedBag3];

export const isBagSsr = (code: string | null | undefined) => BAG_SSR_CODES.some((each) => each === code);

export const getBroadBagType = ({ ssrCode }: { ssrCode?: string | null }) => (ssrCode === SsrCode.CarryOn ? 'carry-on' : 'checked');
