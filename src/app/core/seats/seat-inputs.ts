import type { SeatSelection } from './seat-selection';

// The gateway's inputs for seats. The services that belong to the seats are added and removed separately.

export const createSeatVexaInput = (journeyKey: string, { passengerKey, unit }: SeatSelection, dotrezToken: string) => ({
  addSeat: {
    journeyKey,
    collectedCurrencyCode: 'USD',
    waiveFee: false,
    seatAssignmentMode: 1,
    inventoryControl: 0,
    ignoreSeatSsrs: true,
  },
  passengerKey,
  unitKey: unit.unitKey,
  dotrezToken,
  clientMutationId: '',
});

export const removeSeatVexaInput = (seats: readonly SeatSelection[], dotrezToken: string) =>
  seats.map(({ passengerKey, unit }) => ({
    removeSeat: { request: { ignoreSeatSsrs: true, waiveFee: false } },
    clientMutationId: '',
    dotrezToken,
    passengerKey,
    unitKey: unit.unitKey,
  }));

export type AddSeatInput = ReturnType<typeof createSeatVexaInput>;
export type RemoveSeatInput = ReturnType<typeof removeSeatVexaInput>[number];
