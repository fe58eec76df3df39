import { SsrCode } from '../../model/booking/ssr-codes';

const names: Readonly<Partial<Record<string, string>>> = {
  [SsrCode.AirportAssistance]: 'airport_assistance',
  [SsrCode.CarSeat]: 'car_seat',
  [SsrCode.HearingImpaired]: 'hearing_impaired',
  [SsrCode.OtherMedicalDisability]: 'medical_disability',
  [SsrCode.NonEnglishSpeaker]: 'non_english_speaker',
  [SsrCode.PortableOxygenConcentrator]: 'oxygen_concentrator',
  [SsrCode.ServiceAnimal]: 'service_animal',
  [SsrCode.Stroller]: 'stroller',
  [SsrCode.VisuallyImpaired]: 'visually_impaired',
  [SsrCode.WheelchairNoStairs]: 'wheelchair',
  [SsrCode.WheelchairDryCell]: 'wheelchair',
  [SsrCode.WheelchairShortDistances]: 'wheelchair',
  [SsrCode.WheelchairWetCell]: 'wheelchair',
  [SsrCode.WheelchairStowOnBoard]: 'wheelchair',
  [SsrCode.WheelchairManualPower]: 'wheelchair',
  [SsrCode.WheelchairTotallyImmobile]: 'wheelchair',
};

export const getSpecialAssistanceParams = (ssrs: readonly { ssrCode: string }[]) => ({
  special_assistance: [...new Set(ssrs.flatMap(({ ssrCode }) => names[ssrCode] ?? []))].join(','),
});
