import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import type { TypedGuest } from '../app/core/guests/guest-writes';
import { PassengerService } from '../app/core/guests/passenger-service';
import { StoreService } from '../app/core/state/store-service';

/** Names the guests of the store's booking. sandbox/world/special-cases.ts lists the last names that have special effects. */
export function nameGuests(lastName = 'Kline', ...others: string[]) {
  const { passengers } = TestBed.inject(StoreService).snapshot().booking!;
  const entries = passengers.map(({ value: { passengerKey } }, i): TypedGuest => ({
    passengerKey,
    isPassenger: true,
    firstName: ['Ada', 'Ben', 'Cleo'][i] ?? 'Dan',
    middleName: null,
    lastName: others[i - 1] ?? lastName,
    gender: 'Female',
    dateOfBirth: '1990-04-01',
    travelDocuments: null,
    email: i ? null : 'ada@example.com',
    phone: i ? null : '12015550123',
    primaryContact: i === 0,
    contactUpdate: false,
  }));
  return firstValueFrom(TestBed.inject(PassengerService).vexaPassengersSetBatchGraph(entries, true));
}
