import { isDayOver } from '../../core/model/time/airline-now';
import type { PassportScanResult, ScannedPassport } from './passport-scan-service';
import { PassportScanError } from './passport-scan-service';
import type { Sight } from './reading/read-picture';

/** How long to look for a passport, in milliseconds. */
const TIME_LIMIT = 45_000;
/** How long the traveller may hold up something else before they are told. */
const OTHER_PRINT_LIMIT = 20_000;

const rejected = (reason: PassportScanError): PassportScanResult => ({ success: false, reason });

/** Judges what the camera sees, picture by picture, until there is an outcome. A reading counts only when a second one agrees. */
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

const judged = (data: ScannedPassport): PassportScanResult =>
  isDayOver(data.expirationDate) ? rejected(PassportScanError.DocumentExpired) : { success: true, data };
