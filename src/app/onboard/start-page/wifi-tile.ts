/*
 * Translates the wifi access and the surroundings into the texts and the action of one tile. It is
 * a pure function without state, so the landing page can call it in a computed signal and gets a
 * new tile whenever an input changes. The page then looks up the returned action in its own table.
 */
import { WifiAccessState } from '../../core/model/wifi-access-state';
import type { Access } from '../access/access-rules';

const {
  AD_ALREADY_WATCHED,
  BASIC_ACCESS,
  BOOKING_NOT_FOUND,
  CHARTER_ACCESS,
  EMPLOYEE_ACCESS,
  EMPLOYEE_PASSENGER,
  FULL_ACCESS,
  LIMITED_ACCESS,
  LOGGED_OUT,
  SPONSORED_ACCESS,
  SPONSORED_ACCESS_ELIGIBLE,
  SSR_COMMITTED,
  SSR_COMMITTED_BALDUE,
  UPGRADE_ERROR,
  WAIVE_WIFI_FEE,
} = WifiAccessState;

/** What a tap on the wifi tile does. */
export type TileAction =
  'sell' | 'pay' | 'grant' | 'retry' | 'checkAgain' | 'logIn' | 'findTrip' | 'addTrip' | 'sponsored' | 'tellConnected';

export interface WifiTile {
  title: string;
  subtitle: string;
  /** Null disables the tile. */
  action: TileAction | null;
}

export interface Surroundings {
  connected: boolean;
  /** Trips can be looked up without an account. */
  lookup: boolean;
  checking: boolean;
  granting: boolean;
}

/** The tile shows an animation while it has this title. */
export const CHECKING = 'Checking WiFi Access';

/** The texts of the wifi tile, and what a tap on it does. */
export function wifiTile({ state, price = '', subtitle }: Access, { connected, lookup, checking, granting }: Surroundings): WifiTile {
  const tile = (title: string, text: string, action: TileAction | null): WifiTile => ({ title, subtitle: text, action });
  // The order of these two lines decides: without a connection the tile is unavailable even while
  // a check runs.
  if (!connected) return tile('WiFi Unavailable', '', null);
  if (checking) return tile(CHECKING, '', null);
  switch (state) {
    case UPGRADE_ERROR:
      return tile('Retry Connection', '', 'retry');
    case LOGGED_OUT:
      return lookup ? tile('WiFi', 'Find My Booking', 'findTrip') : tile('WiFi', 'Log In To Access', 'logIn');
    case LIMITED_ACCESS:
      return tile('WiFi Unavailable', '', null);
    case BOOKING_NOT_FOUND:
      return lookup ? tile('Get WiFi Access', 'Find My Booking', 'findTrip') : tile('Get WiFi Access', 'Purchase', 'addTrip');
    case SSR_COMMITTED:
    case EMPLOYEE_PASSENGER:
    case EMPLOYEE_ACCESS:
    case CHARTER_ACCESS:
    case WAIVE_WIFI_FEE:
      // Null while the access is being granted, so a second tap can't request it again.
      return tile('WiFi Purchased', '', granting ? null : 'grant');
    case FULL_ACCESS:
      return tile('Connected', '', 'tellConnected');
    case SPONSORED_ACCESS:
      return tile('Connected', subtitle, 'tellConnected');
    case BASIC_ACCESS:
      // With a price of '$8.00', the tile reads 'WiFi' and '$8.00', and a tap sells. In the next
      // case the wifi is already in the booking but unpaid, so a tap goes on to pay.
      return tile('WiFi', price, 'sell');
    case SSR_COMMITTED_BALDUE:
      return tile('WiFi', price, 'pay');
    case SPONSORED_ACCESS_ELIGIBLE:
    case AD_ALREADY_WATCHED:
      return tile('Access WiFi', subtitle, 'sponsored');
    // Any state not listed above, such as UNAVAILABLE, offers a new check.
    default:
      return tile('WiFi', '', 'checkAgain');
  }
}
