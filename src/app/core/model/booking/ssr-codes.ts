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

/** The kinds of assistance. The values are the titles, and also select the explanation to show. */
export enum AssistanceModal {
  DEAF = 'Hearing Impaired',
  MOBILITY = 'Mobility Support',
  BLIND = 'Vision Impaired',
  AID = 'Cognitive Disability',
  NONENGLISHSPEAKER = 'Non-English Speaker',
  OXYGEN = 'Portable Oxygen Concentrator',
  ANIMAL = 'Service Animal',
  OTHER = 'Other Medical Disability',
}

/** What guests buy for a flight besides seats and bags. Most lists leave out wifi, because it is only sold on board. */
export type ExtraSsrCode = SsrCode.PetInCabin | SsrCode.TavroBy | SsrCode.RefundableToOriginalFormOfPayment | SsrCode.Wifi;

/** A list that has an entry for every extra, so that a new one isn't forgotten: `undefined` if the list leaves it out. */
export type PerExtra<T> = Readonly<Record<ExtraSsrCode, T | undefined> & Partial<Record<string, T>>>;

/** The checked bags, in the order in which guests buy them. */
export const CHECKED_BAG_SSR_CODES = [SsrCode.CheckedBag1, SsrCode.CheckedBag2, SsrCode.CheckedBag3] as const;

/** Everything that guests don't request because of a need of their own. A new code counts as assistance unless it is listed here. */
type OtherSsrCode =
  | ExtraSsrCode
  | SsrCode.CarryOn
  | (typeof CHECKED_BAG_SSR_CODES)[number]
  | SsrCode.UnaccompaniedMinor
  | SsrCode.PremiumEconomySeat
  | SsrCode.FirstClassSeat
  | SsrCode.CarSeat
  | SsrCode.Stroller
  | SsrCode.PriorityBoarding
  | SsrCode.ExpandedSpace
  | SsrCode.QirerBundleUpgradeAvailability
  | SsrCode.QirestBundleUpgradeAvailability;

export type AssistanceSsrCode = Exclude<SsrCode, OtherSsrCode>;

interface Assistance {
  kind: AssistanceModal;
  /** The name in the list of what a guest has booked. */
  name: string;
  analyticsName: string;
  /** What a code for help with getting around tells: that the guest brings a wheelchair, or how far the guest can walk. */
  tells?: 'own wheelchair' | 'mobility level';
}

const wheelchair: Assistance = { kind: AssistanceModal.MOBILITY, name: 'Wheelchair Needs', analyticsName: 'wheelchair' };
const ownWheelchair: Assistance = { ...wheelchair, tells: 'own wheelchair' };
const mobilityLevel: Assistance = { ...wheelchair, tells: 'mobility level' };

export const ASSISTANCE: Readonly<Record<AssistanceSsrCode, Assistance>> = {
  [SsrCode.WheelchairStowOnBoard]: ownWheelchair,
  [SsrCode.WheelchairManualPower]: ownWheelchair,
  [SsrCode.WheelchairDryCell]: ownWheelchair,
  [SsrCode.WheelchairWetCell]: ownWheelchair,
  [SsrCode.WheelchairNoStairs]: mobilityLevel,
  [SsrCode.WheelchairTotallyImmobile]: mobilityLevel,
  [SsrCode.WheelchairShortDistances]: mobilityLevel,
  [SsrCode.AirportAssistance]: { kind: AssistanceModal.AID, name: 'Cognitive Disability', analyticsName: 'airport_assistance' },
  [SsrCode.HearingImpaired]: { kind: AssistanceModal.DEAF, name: 'Hearing Impaired', analyticsName: 'hearing_impaired' },
  [SsrCode.VisuallyImpaired]: { kind: AssistanceModal.BLIND, name: 'Visually Impaired', analyticsName: 'visually_impaired' },
  [SsrCode.NonEnglishSpeaker]: {
    kind: AssistanceModal.NONENGLISHSPEAKER,
    name: 'Non-English Speaker',
    analyticsName: 'non_english_speaker',
  },
  [SsrCode.PortableOxygenConcentrator]: {
    kind: AssistanceModal.OXYGEN,
    name: 'Portable Oxygen Concentrator',
    analyticsName: 'oxygen_concentrator',
  },
  [SsrCode.OtherMedicalDisability]: { kind: AssistanceModal.OTHER, name: 'Medical Need', analyticsName: 'medical_disability' },
  [SsrCode.ServiceAnimal]: { kind: AssistanceModal.ANIMAL, name: 'Service Animal', analyticsName: 'service_animal' },
};

export const ASSISTANCE_SSR_CODES = Object.keys(ASSISTANCE) as readonly AssistanceSsrCode[];

const codesThatTell = (what: Assistance['tells']): readonly SsrCode[] =>
  ASSISTANCE_SSR_CODES.filter((code) => ASSISTANCE[code].tells === what);

/** For guests who travel with their own wheelchair. */
export const WHEELCHAIR_DEVICE_CODES = codesThatTell('own wheelchair');

/** How far a guest can walk. */
export const MOBILITY_LEVEL_CODES = codesThatTell('mobility level');

/** What a code stands for if it is a kind of assistance. */
export const assistanceOf = (code: string): Assistance | undefined => ASSISTANCE[code as AssistanceSsrCode];

export const CHILD_GEAR_SSR_CODES: readonly SsrCode[] = [SsrCode.CarSeat, SsrCode.Stroller];

export const NON_BAG_EXTRA_SSR_CODES: readonly SsrCode[] = [SsrCode.Wifi, SsrCode.PetInCabin, SsrCode.RefundableToOriginalFormOfPayment];

export const BAG_SSR_CODES: readonly SsrCode[] = [SsrCode.CarryOn, ...CHECKED_BAG_SSR_CODES];

export const isBagSsr = (code: string | null | undefined) => BAG_SSR_CODES.some((each) => each === code);

export const getBroadBagType = ({ ssrCode }: { ssrCode?: string | null }) => (ssrCode === SsrCode.CarryOn ? 'carry-on' : 'checked');
