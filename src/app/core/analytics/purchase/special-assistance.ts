import { assistanceOf, SsrCode } from '../../model/booking/ssr-codes';

const CHILD_GEAR: Readonly<Partial<Record<string, string>>> = { [SsrCode.CarSeat]: 'car_seat', [SsrCode.Stroller]: 'stroller' };

export const getSpecialAssistanceParams = (ssrs: readonly { ssrCode: string }[]) => ({
  special_assistance: [...new Set(ssrs.flatMap(({ ssrCode }) => assistanceOf(ssrCode)?.analyticsName ?? CHILD_GEAR[ssrCode] ?? []))].join(
    ',',
  ),
});
