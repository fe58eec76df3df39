import { isFlownNonstop, stationsToChangeAt } from './routes';
import { journeysOn } from './schedule';
import { stations } from './stations';
import { daysFrom } from './time';

const anyWeek = daysFrom('2027-03-16', '2027-03-22');

/** Whether the route is flown on any day of the week. */
const isFlown = (from: string, to: string) =>
  (isFlownNonstop(from, to) || stationsToChangeAt(from, to).length > 0) && anyWeek.some((date) => journeysOn(from, to, date).length);

const codes = stations.map(({ code }) => code);

/** All routes, in each direction. Nobody can fly between two stations abroad. */
export const markets: readonly { origin: string; destination: string }[] = codes.flatMap((one, i) =>
  codes
    .slice(i + 1)
    .filter((other) => isFlown(one, other) && isFlown(other, one))
    .flatMap((other) => [
      { origin: one, destination: other },
      { origin: other, destination: one },
    ]),
);
