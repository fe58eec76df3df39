import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { shownText } from '../../../testing/shown-text';
import { travelAbroad } from '../../../testing/travel-abroad';
import { PassengerService } from '../../core/guests/passenger-service';
import { StoreService } from '../../core/state/store-service';
import { HubBooking } from '../travel-info/hub-booking';
import { InternationalHubPage } from './international-hub-page';

const MISSING = 'Please enter the required information for all guests to proceed with Check-In.';

it('lets nobody go on with the check-in before everything is told', async () => {
  const { airline, element, press, shown } = await travelAbroad(InternationalHubPage, '', '/tabs/check-in/international-hub');
  expect(shownText(element)).toContain('Guests Complete: 0/3 Hana Sato');
  expect([...element.querySelectorAll('[role=group] button:not([disabled])')]).toHaveLength(3);
  expect(shownText(element)).not.toContain(MISSING);
  await press('Continue');
  expect(shownText(element)).toContain(MISSING);
  expect([await airline.calls('timaticBookingRequirements'), shown()]).toEqual([[], 'hub of the journey']);
});

it.each([
  ['has nothing to show', { operation: 'timaticBookingRequirements', code: 'T1' }],
  ['can’t be asked', { operation: 'timaticBookingRequirements', status: 503 }],
])('leads back to the trip when the rules service %s, even if the session can’t be emptied', async (_, trouble) => {
  const { airline, openTrip, press } = await travelAbroad(InternationalHubPage, '');
  await airline.trouble(trouble);
  await airline.trouble({ operation: 'bookingReset', status: 503 });
  await press('Complete Later');
  await vi.waitFor(() => expect(openTrip).toHaveBeenCalledExactlyOnceWith({ recordLocator: 'ABROAD', lastName: 'Sato' }));
});

it('shows what a save has reached that failed half-way', async () => {
  const { element, enter } = await travelAbroad(InternationalHubPage, '');
  const info = { nationality: 'US', residentCountry: 'US' };
  TestBed.inject(HubBooking).fallBehind(TestBed.inject(StoreService).snapshot().booking!);
  await firstValueFrom(TestBed.inject(PassengerService).addPassengerDetails({ passengerKey: 'P1', isInfant: false, info }));
  expect(shownText(element)).not.toContain('Complete Passport');
  await enter();
  await vi.waitFor(() => expect(shownText(element)).toContain('Hana Sato Nationality & Residence Complete Passport Needs Completion'));
});
