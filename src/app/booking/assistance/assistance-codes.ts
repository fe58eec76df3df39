import { SsrCode } from '../../core/model/booking/ssr-codes';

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

export const ASSISTANCE_TITLES_BY_SSR_CODE: Readonly<Partial<Record<string, AssistanceModal>>> = {
  [SsrCode.HearingImpaired]: AssistanceModal.DEAF,
  [SsrCode.WheelchairNoStairs]: AssistanceModal.MOBILITY,
  [SsrCode.WheelchairTotallyImmobile]: AssistanceModal.MOBILITY,
  [SsrCode.WheelchairShortDistances]: AssistanceModal.MOBILITY,
  [SsrCode.WheelchairStowOnBoard]: AssistanceModal.MOBILITY,
  [SsrCode.WheelchairManualPower]: AssistanceModal.MOBILITY,
  [SsrCode.WheelchairDryCell]: AssistanceModal.MOBILITY,
  [SsrCode.WheelchairWetCell]: AssistanceModal.MOBILITY,
  [SsrCode.VisuallyImpaired]: AssistanceModal.BLIND,
  [SsrCode.AirportAssistance]: AssistanceModal.AID,
  [SsrCode.NonEnglishSpeaker]: AssistanceModal.NONENGLISHSPEAKER,
  [SsrCode.PortableOxygenConcentrator]: AssistanceModal.OXYGEN,
  [SsrCode.ServiceAnimal]: AssistanceModal.ANIMAL,
  [SsrCode.OtherMedicalDisability]: AssistanceModal.OTHER,
};

/** Whether the service is about getting around: how far the guest can walk, or a wheelchair the guest brings. */
export const isMobilitySsr = (code: string) => ASSISTANCE_TITLES_BY_SSR_CODE[code] === AssistanceModal.MOBILITY;
