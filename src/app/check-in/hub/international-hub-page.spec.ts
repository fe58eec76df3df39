import { shownText } from '../../../testing/shown-text';
import { travelAbroad } from '../../../testing/travel-abroad';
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
