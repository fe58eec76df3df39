import type { Observable } from 'rxjs';
import type { BookedSeat, Booking } from '../model/booking';

/** Reads and changes the seats of a booking. */
export abstract class SeatService {
  /** The properties of the booked seats, by their unit keys. */
  abstract getSeatInformationForBooking(booking: Booking): Observable<Partial<Record<string, BookedSeat['seatInformation']>>>;
}
