import type { TestAirline } from '../../../testing/airline';
import { travelAbroad } from '../../../testing/travel-abroad';
import { EmergencyContactPage } from './emergency-contact-page';

async function start(guest: string) {
  const page = await travelAbroad(EmergencyContactPage, `/emergency-contact?${guest}`);
  await page.type('Full Name', 'Aiko Mori');
  await page.type('Phone Number', '2015550123');
  const contacts = async () =>
    (await page.readCommitted()).passengers.map(({ value }) =>
      (value.addresses ?? []).filter(({ status }) => status === 'Emergency').map(({ companyName, phone }) => `${companyName} ${phone}`),
    );
  return { ...page, contacts };
}

const added = async (airline: TestAirline) =>
  (await airline.calls('addPassengerAddress')).map(
    ({ body }) => (body as { variables: { input: { passengerKey: string } } }).variables.input.passengerKey,
  );

it('saves one contact for everybody, and opens the next missing step', async () => {
  const { airline, contacts, shown, press } = await start('paxKey=P1&infant=true');
  await press('Save and Continue');
  await vi.waitFor(() => expect(shown()).toBe('/destination-address of the journey paxKey=P1 infant=true'));
  expect(await added(airline)).toEqual(['P1', 'P2']);
  expect(await contacts()).toEqual([['Aiko Mori +1 (201) 555-0123'], ['Aiko Mori +1 (201) 555-0123']]);
  expect(await airline.calls('bookingRetrieve')).toHaveLength(2);
});

it('shows an error at the field when the name is blank', async () => {
  const { type, button, element } = await start('paxKey=P1&infant=false');
  expect(button('Save and Return').disabled).toBe(false);
  await type('Full Name', '  ');
  expect(button('Save and Return').disabled).toBe(true);
  expect(element.textContent).toContain('This field is required');
});

it('keeps the typed contact when saving fails for a guest, and adds nothing twice on the next try', async () => {
  const { airline, told, element, contacts, shown, press } = await start('paxKey=P1&infant=false');
  await airline.trouble({ operation: 'addPassengerAddress', after: 1, code: 'X1' });
  await press('Save and Return');
  await vi.waitFor(() => expect(told).toEqual(['An error occurred while updating your Guest information. Please try again later.']));
  expect(element.querySelector('input')!.value).toBe('Aiko Mori');
  expect(airline.reportsText).not.toMatch(/Aiko|555/);
  expect(await airline.calls('bookingRetrieve')).toHaveLength(1);

  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('hub of the journey'));
  expect(await added(airline)).toEqual(['P1', 'P2', 'P2']);
  expect((await contacts()).map(({ length }) => length)).toEqual([1, 1]);
});
