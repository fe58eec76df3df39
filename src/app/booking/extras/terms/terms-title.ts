import { MOBILITY_LEVEL_CODES, SsrCode, WHEELCHAIR_DEVICE_CODES } from '../../../core/model/booking/ssr-codes';

const titles: Readonly<Partial<Record<SsrCode, string>>> = {
  [SsrCode.ServiceAnimal]: 'trained service animals',
  [SsrCode.PortableOxygenConcentrator]: 'portable oxygen concentrator',
  [SsrCode.PetInCabin]: 'Pet In Cabin Terms & Conditions',
  [SsrCode.CarSeat]: 'car seat',
  [SsrCode.Stroller]: 'stroller',
  [SsrCode.OtherMedicalDisability]: 'other medical disability',
  [SsrCode.AirportAssistance]: 'airport assistance',
};

/** The title for the terms of these services. Wheelchairs come first, whatever else is requested. */
export function getTermsTitle(ssrCodes: readonly SsrCode[]): string {
  if (ssrCodes.some((code) => [...WHEELCHAIR_DEVICE_CODES, ...MOBILITY_LEVEL_CODES].includes(code))) return 'wheelchair needs';
  return (ssrCodes[0] && titles[ssrCodes[0]]) ?? '';
}
