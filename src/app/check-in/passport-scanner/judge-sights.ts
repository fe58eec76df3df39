import { dayOf } from '../../core/model/time/calendar-day';
import type { PassportScanResult, ScannedPassport } from './passport-scan-service';
import { PassportScanError } from './passport-scan-service';
import type { Sight } from './reading/read-picture';

/** So long, in milliseconds, a passport is looked for. */
const TIME_LIMIT = 45_000;
/** Who holds something else before the camera for so long is told. */
const OTHER_PRINT_LIMIT = 20_000;

const rejected = (reason: PassportScanError): PassportScanResult => ({ success: false, reason });

/** Judges what the camera sees, picture by picture, until there is an outcome. A reading counts when a second one says the same. */
export function judgeSights(): (sight: Sight, elapsed: number) => PassportScanResult | undefined {
  let last: string | undefined;
  let hasSeenLines = false;
  return (sight, elapsed) => {
    hasSeenLines ||= sight.is === 'unclear' || sight.is === 'passport';
    if (sight.is === 'passport' || sight.is === 'other document') {
      const said = JSON.stringify(sight);
      if (said === last) return sight.is === 'passport' ? judged(sight.passport) : rejected(PassportScanError.NotRecognized);
      last = said;
    }
    if (sight.is === 'print' && !hasSeenLines && elapsed >= OTHER_PRINT_LIMIT) return rejected(PassportScanError.NotRecognized);
    return elapsed >= TIME_LIMIT ? rejected(PassportScanError.Timeout) : undefined;
  };
}

/** A passport is good on its last day too. */
function judged(data: ScannedPassport): PassportScanResult {
  const isExpired = dayOf(data.expirationDate) < dayOf(new Date());
  return isExpired ? rejected(PassportScanError.DocumentExpired) : { success: true, data };
}
