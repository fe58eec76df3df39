/** The names of other carriers that fly for the airline, by carrier code. A flight of any other code is the airline's own. */
export const CarrierCodesMap: Readonly<Partial<Record<string, string>>> = {};
