/*
 * Checks which writes result from a typed address for a booking with two guests, where only P1 can
 * have a stored one. The cases vary the stored address, the typed fields and whether everybody is
 * meant.
 */
import type { Booking, PassengerAddress } from '../../core/model/booking/booking';
import type { DestinationAddressDetails } from './destination-address-writes';
import { destinationAddressWrites } from './destination-address-writes';

const stay = { status: 'InCountry', stationCode: 'CUN', countryCode: 'MX', lineOne: 'Calle 1', postalCode: '77500', city: 'Cancun' };
const typed: DestinationAddressDetails = {
  country: 'MX',
  addressOne: 'Calle 1',
  addressTwo: null,
  postalCode: '77500',
  city: 'Cancun',
  provinceState: '',
};

/** The writes for P1, or for both guests, when P1 already has the address `stored`. */
function write(stored: PassengerAddress | undefined, changes: Partial<DestinationAddressDetails> = {}, allGuests = false) {
  // P2 has no address in any case, and without a stored one neither has P1.
  const passengers = [stored && [{ ...stored, passengerAddressKey: 'A1' }], undefined].map((addresses, i) => ({
    value: { passengerKey: `P${i + 1}`, addresses },
  }));
  const destination = { destination: 'CUN', postalCodeRequired: true };
  return destinationAddressWrites({ passengers } as unknown as Booking, { paxKey: 'P1' }, destination, { ...typed, ...changes }, allGuests);
}

it('writes nothing for a guest who already has the address', () => {
  // The null second line and the empty state count as equal to the fields that the stored address
  // lacks.
  expect(write(stay)).toEqual([]);
  expect(write(stay, {}, true)).toMatchObject([
    { passengerKey: 'P2', addressKey: null, addressDetails: { status: 'InCountry', stationCode: 'CUN' } },
  ]);
});

it('clears the apartment and state of the old address', () => {
  // Both fields had text before, so they are sent as empty strings; leaving them out would keep
  // 'Apt 5' and 'QR'.
  const [change] = write({ ...stay, lineTwo: 'Apt 5', provinceState: 'QR' }, { addressOne: 'Calle 2' });
  expect(change).toMatchObject({ addressKey: 'A1', addressDetails: { lineOne: 'Calle 2', lineTwo: '', provinceState: '' } });
});

it('leaves out fields that neither address has', () => {
  expect(write(undefined)[0]!.addressDetails).toEqual(expect.objectContaining({ lineTwo: undefined, provinceState: undefined }));
});

it('ignores an address at another destination', () => {
  // PVR is not the trip's CUN, so A1 stays untouched and a new address is added.
  expect(write({ ...stay, stationCode: 'PVR' })).toMatchObject([{ addressKey: null }]);
});
