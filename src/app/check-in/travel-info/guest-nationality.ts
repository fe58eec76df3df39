import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { concat } from 'rxjs';
import { PassengerService } from '../../core/guests/passenger-service';
import type { Booking } from '../../core/model/booking/booking';
import { InternationalHubService } from './international-hub-service';
import { findGuest, nationalityOf } from './travel-info';

export interface Nationality {
  nationality: string;
  residentCountry?: string | null;
}

/** The nationality and residence to save for a guest, or for the infant on the guest's lap. */
export interface NationalityDetails {
  passengerKey: string;
  isInfant: boolean;
  info: Nationality;
}

/** Saves guests' nationalities, on which the destination's requirements depend. */
@Injectable({ providedIn: 'root' })
export class GuestNationality {
  private readonly hub = inject(InternationalHubService);
  private readonly passengers = inject(PassengerService);

  /** With another nationality the guest may need a visa, so this first withdraws the acknowledgement of the requirements. */
  save(booking: Booking, details: NationalityDetails): Observable<unknown> {
    const { passengerKey: paxKey, isInfant: infant, info } = details;
    const { nationality } = nationalityOf(findGuest(booking, { paxKey, infant: String(infant) }).person);
    const write$ = this.passengers.addPassengerDetails(details);
    return nationality === info.nationality ? write$ : concat(this.hub.withdrawAdditionalDocumentsChecked({ paxKey, infant }), write$);
  }
}
