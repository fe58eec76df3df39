import type { Signal } from '@angular/core';
import type { Booking, Passenger } from '../../core/model/booking/booking';
import type { Flows } from '../../core/model/booking/booking-codes';
import type { SeatSelection, SeatTap } from '../../core/seats/seat-selection';
import type { FlightSeats } from './flight-seats';

/** What the page for seats shows and changes. */
export abstract class SeatSelectionService {
  /** True while seats are read or saved. */
  abstract readonly processing: Signal<boolean>;
  abstract readonly flow: Signal<Flows>;
  abstract readonly booking: Signal<Booking | null>;
  /** All flights of the booking in travel order: a seat map's index is its flight's place here. */
  abstract readonly flights: Signal<readonly FlightSeats[]>;
  abstract readonly seatMapIndex: Signal<number>;
  /** The flight at `seatMapIndex`. */
  abstract readonly currentFlight: Signal<FlightSeats | null>;
  abstract readonly passengers: Signal<readonly Passenger[]>;
  abstract readonly passengerIndex: Signal<number>;
  abstract readonly selectedSeats: Signal<readonly SeatSelection[]>;
  abstract readonly originalSeats: Signal<readonly SeatSelection[]>;
  /** The current guest's seat on the current flight. */
  abstract readonly currentlySelectedSeat: Signal<SeatSelection | null>;
  /** For each flight, such as "2h 5m". */
  abstract readonly flightDurations: Signal<readonly string[]>;

  /** Shows another flight, and on it the first guest who lacks a seat. */
  abstract selectSeatMap(index: number, selectsGuest?: boolean): void;
  abstract selectPassenger(passengerKey: string): void;
  abstract selectSeat(tap: SeatTap): void;
  abstract reserveSeat(): void;
}
