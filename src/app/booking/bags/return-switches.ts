import type { Booking } from '../../core/model/booking/booking';
import { readSession, writeSession } from '../../platform/storage/session-storage';

// Each guest's switch "Apply Bag Selections to Return Flight". Both flights may have the same bags although the traveller has chosen them
// separately. If the switch were on after that, one press would give up a bag on each flight.

const KEY = 'returnSwitchesOff';

const idOf = ({ recordLocator }: Booking, passengerKey: string) => `${recordLocator ?? 'new'} ${passengerKey}`;
const idsOff = () => readSession<string[]>(KEY) ?? [];

/** Whether the traveller has left this guest's switch off on this trip. */
export const isLeftOff = (booking: Booking, passengerKey: string) => idsOff().includes(idOf(booking, passengerKey));

export function rememberSwitch(booking: Booking, passengerKey: string, isOn: boolean) {
  const id = idOf(booking, passengerKey);
  const others = idsOff().filter((each) => each !== id);
  writeSession(KEY, isOn ? others : [...others, id]);
}
