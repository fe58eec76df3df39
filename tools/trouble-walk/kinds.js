import { cancel } from './cancel.js';
import { change } from './change.js';
import { checkIn } from './check-in.js';
import { pay } from './pay.js';
import { wifi } from './wifi.js';

/** The things that a traveller can do under trouble. Each kind has its own plan, trip, steps and judge, and calls its last screen `done`. */
export const kinds = { pay, change, 'check-in': checkIn, cancel, wifi };
