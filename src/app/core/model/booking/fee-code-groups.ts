import { FeeCode } from './fee-codes';
import type { ExtraSsrCode } from './ssr-codes';
import { SsrCode } from './ssr-codes';

/** The detail of a charge that overrides a fee; it counts as a reduction. */
export const FEE_OVERRIDE_DETAIL = 'Fee OR';

export const TAX_FEE_CODES: readonly FeeCode[] = [
  FeeCode.September11Security,
  FeeCode.FederalExciseTax,
  FeeCode.BundleFederalExciseTax,
  FeeCode.PassengerFacilityCharge,
  FeeCode.SegmentTax,
  FeeCode.MexicoTourismTax,
  FeeCode.MexicoTransportaionTax,
  FeeCode.AirportDepartureTax,
  FeeCode.BahamasValueAddedTax,
  FeeCode.BahamasPassengerDepartureTax,
  FeeCode.BahamasAirportFacilityFee,
  FeeCode.BahamasSecurityFee,
  FeeCode.BahamasPassengerProcessingFee,
  FeeCode.BahamasPassengerLevy,
  FeeCode.BahamasTourismEnhancementLevy,
  FeeCode.CostaRicaBaggageInspectionFee,
  FeeCode.CostaRicaInternationalExitTax,
  FeeCode.CostaRicaCommonAreaUserFee,
  FeeCode.CostaRicaSecurityFee,
  FeeCode.CostaRicaValueAddedTax,
  FeeCode.CostaRicaTourismTax,
  FeeCode.CostaRicaTransportationSalesTax,
  FeeCode.CostaRicaSupplementalSecurityFee,
  FeeCode.CostaRicaCOVIDFee,
];

export const BAG_FEE_CODES: readonly FeeCode[] = [FeeCode.CheckedBag1, FeeCode.CheckedBag2, FeeCode.CheckedBag3, FeeCode.CarryOnBag];

export const SEAT_FEE_CODES: readonly FeeCode[] = [FeeCode.Seat];

const EXTRA_FEES: Readonly<Record<ExtraSsrCode, FeeCode>> = {
  [SsrCode.PetInCabin]: FeeCode.PetInCabin,
  [SsrCode.Wifi]: FeeCode.Wifi,
  [SsrCode.RefundableToOriginalFormOfPayment]: FeeCode.OFOP,
  [SsrCode.TavroBy]: FeeCode.PriorityBoarding,
};

export const ANCILLARY_FEE_CODES: readonly FeeCode[] = [...Object.values(EXTRA_FEES), FeeCode.RentalCar];

export const OTHER_FEE_CODES: readonly FeeCode[] = [
  FeeCode.CancellationTransferToLoyaly,
  FeeCode.ExtraBag,
  FeeCode.GETService,
  FeeCode.OversizeBaggage,
  FeeCode.OverweightBaggage,
  FeeCode.UnaccompaniedMinor,
];

/** The fees that earn travellers points. */
const FEES_WITH_REWARD = [...BAG_FEE_CODES, ...SEAT_FEE_CODES, ...ANCILLARY_FEE_CODES];

export const FeeCodeGroups = {
  tax: TAX_FEE_CODES,
  feeWithReward: FEES_WITH_REWARD as readonly FeeCode[],
  all: [...TAX_FEE_CODES, ...FEES_WITH_REWARD, ...OTHER_FEE_CODES] as readonly FeeCode[],
};

const includes = (codes: readonly FeeCode[], code: string | null | undefined) => codes.some((each) => each === code);

export const isBagFeeCode = (code: string | null | undefined) => includes(BAG_FEE_CODES, code);
export const isSeatFeeCode = (code: string | null | undefined) => includes(SEAT_FEE_CODES, code);
export const isAncillaryFeeCode = (code: string | null | undefined) => includes(ANCILLARY_FEE_CODES, code);
export const isFeeCodeInCategory = (category: keyof typeof FeeCodeGroups, code: string | null | undefined) =>
  includes(FeeCodeGroups[category], code);
