/** The names of other carriers that fly for the airline, by carrier code. Flights with any other code are the airline's own. */
export const CarrierCodesMap: Readonly<Partial<Record<string, string>>> = {};
