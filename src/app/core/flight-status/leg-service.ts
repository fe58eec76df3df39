import type { Observable } from 'rxjs';
import type { Booking, LegInfo } from '../model/booking';

/** Reads the scheduled times and the aircraft of a booking's legs. */
export abstract class LegService {
  /** By leg key; legs that other airlines fly are missing. */
  abstract getLegInformationForBooking(booking: Booking): Observable<Partial<Record<string, LegInfo>>>;
}
