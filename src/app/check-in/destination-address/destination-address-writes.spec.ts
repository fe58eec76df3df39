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

/** What is written for P1, or for both guests; the first one has `stored` already. */
function write(stored: PassengerAddress | undefined, changes: Partial<DestinationAddressDetails> = {}, allGuests = false) {
  const passengers = [stored && [{ ...stored, passengerAddressKey: 'A1' }], undefined].map((addresses, i) => ({
    value: { passengerKey: `P${i + 1}`, addresses },
  }));
  const destination = { destination: 'CUN', postalCodeRequired: true };
  return destinationAddressWrites({ passengers } as unknown as Booking, { paxKey: 'P1' }, destination, { ...typed, ...changes }, allGuests);
}

it('writes nothing for whoever stays there already', () => {
  expect(write(stay)).toEqual([]);
  expect(write(stay, {}, true)).toMatchObject([
    { passengerKey: 'P2', addressKey: null, addressDetails: { status: 'InCountry', stationCode: 'CUN' } },
  ]);
});

it('takes the old address’s apartment and state away with it', () => {
  const [change] = write({ ...stay, lineTwo: 'Apt 5', provinceState: 'QR' }, { addressOne: 'Calle 2' });
  expect(change).toMatchObject({ addressKey: 'A1', addressDetails: { lineOne: 'Calle 2', lineTwo: '', provinceState: '' } });
});

it('leaves out what neither address has', () => {
  expect(write(undefined)[0]!.addressDetails).toEqual(expect.objectContaining({ lineTwo: undefined, provinceState: undefined }));
});

it('takes an address at another destination for none', () => {
  expect(write({ ...stay, stationCode: 'PVR' })).toMatchObject([{ addressKey: null }]);
});
