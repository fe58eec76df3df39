import { shownText } from '../../../testing/shown-text';
import { travelAbroad } from '../../../testing/travel-abroad';
import { InternationalHubPage } from './international-hub-page';

const MISSING = 'Please enter the required information for all guests to proceed with Check-In.';

it('doesn’t continue the check-in until all details are complete', async () => {
  const { airline, element, press, shown } = await travelAbroad(InternationalHubPage, '', '/tabs/check-in/international-hub');
  expect(shownText(element)).toContain('Guests Complete: 0/3 Hana Sato');
  expect([...element.querySelectorAll('[role=group] button:not([disabled])')]).toHaveLength(3);
  expect(shownText(element)).not.toContain(MISSING);
  await press('Continue');
  expect(shownText(element)).toContain(MISSING);
  expect([await airline.calls('timaticBookingRequirements'), shown()]).toEqual([[], 'hub of the journey']);
});

it.each([
  ['knows no rules', { operation: 'timaticBookingRequirements', code: 'T1', times: 2 }],
  ['can’t be reached', { operation: 'timaticBookingRequirements', status: 503, times: 2 }],
])('goes back to the trip and says why when the rules service %s, even if the session can’t be reset', async (_, trouble) => {
  const { airline, openTrip, press, told } = await travelAbroad(InternationalHubPage, '');
  await airline.trouble(trouble);
  await airline.trouble({ operation: 'bookingReset', status: 503 });
  await press('Complete Later');
  await vi.waitFor(() => expect(openTrip).toHaveBeenCalledExactlyOnceWith({ recordLocator: 'ABROAD', lastName: 'Sato' }));
  expect(told).toEqual([expect.stringContaining('entry requirements')]);
});

it('still shows the entry requirements if their first answer is lost', async () => {
  const { airline, press, shown } = await travelAbroad(InternationalHubPage, '');
  await airline.trouble({ operation: 'timaticBookingRequirements', lost: true });
  await press('Complete Later');
  await vi.waitFor(() => expect(shown()).toMatch(/^\/additional-documents/));
});

it('opens the trip once when the traveller taps Back twice', async () => {
  const { airline, openTrip, button, shown } = await travelAbroad(InternationalHubPage, '');
  await airline.trouble({ operation: 'bookingReset', late: 300 });
  button('Back').click();
  button('Back').click();
  await vi.waitFor(() => expect(openTrip).toHaveBeenCalledExactlyOnceWith({ recordLocator: 'ABROAD', lastName: 'Sato' }));
  expect(shown()).toBe('hub of the journey');
});
