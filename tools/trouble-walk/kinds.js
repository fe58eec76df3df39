import { cancel } from './cancel.js';
import { change } from './change.js';
import { checkIn } from './check-in.js';
import { pay } from './pay.js';

/** What a traveller can do under trouble; each kind has its own plan, trip, road and judge. */
export const kinds = { pay, change, 'check-in': checkIn, cancel };
