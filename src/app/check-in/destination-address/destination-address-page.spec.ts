/*
 * Drives the page against a test airline: opens it for a guest, types or chooses an address,
 * saves, and compares the committed booking and the analytics events with the expected ones. The
 * cases cover saving for everybody, a booking that can't be read after the save, and stations that
 * load again during typing.
 */
import { ApplicationRef } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { recordEvents } from '../../../testing/recorded-events';
import { travelAbroad } from '../../../testing/travel-abroad';
import { PrimaryResourcesService } from '../../core/stations/primary-resources-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { DestinationAddressPage } from './destination-address-page';

async function start(guest: string) {
  const { sent, provider } = recordEvents();
  // Must come before travelAbroad opens the page, because TestBed accepts no overrides once its
  // injector has been created.
  TestBed.overrideProvider(GoogleAnalyticsService, provider as { useValue: unknown });
  const page = await travelAbroad(DestinationAddressPage, `/destination-address?${guest}`);
  // Gives one list for each passenger, with each address joined by bars. A missing field leaves
  // nothing between its two bars.
  const stays = async () =>
    (await page.readCommitted()).passengers.map(({ value }) =>
      (value.addresses ?? [])
        .filter(({ status }) => status === 'InCountry')
        .map((each) =>
          [each.stationCode, each.countryCode, each.lineOne, each.lineTwo, each.postalCode, each.city, each.provinceState].join('|'),
        ),
    );
  const events = () => sent.filter(({ event }) => event === 'destination_address_saved');
  return { ...page, stays, events };
}

it('starts with the destination’s country, and saves the chosen suggestion with its state for everybody', async () => {
  const { type, press, button, element, stays, events, shown } = await start('paxKey=P1&infant=true');
  element.querySelector('input')!.focus();
  await type('Find your destination', 'coral');
  // The suggestions arrive asynchronously, so the option has to be there before it can be clicked.
  await vi.waitFor(() => expect(element.querySelector('[role=option]')).not.toBeNull());
  element.querySelector<HTMLElement>('[role=option]')!.click();
  await vi.waitFor(() => expect(button('Save and Return').disabled).toBe(false));
  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('hub of the journey'));
  const [hana, ken] = await stays();
  // The double bar is the absent second line. QR was never typed; it comes from the chosen
  // suggestion.
  expect(hana).toEqual([expect.stringMatching(/^CUN\|MX\|\d+ Coral Avenue\|\|77500\|Cancun\|QR$/)]);
  expect(ken).toEqual(hana);
  expect(events()).toEqual([{ event: 'destination_address_saved', event_detail: 'google_maps_api', event_detail2: 'MX' }]);
});

it('reports an address as saved only after reading the booking again, and adds it only once', async () => {
  const { type, press, airline, told, events, shown } = await start('paxKey=P1&infant=false');
  await type('Find your destination', 'Calle 1');
  await type('Postal Code', '77500');
  await type('City', 'Cancun');
  await airline.trouble({ operation: 'bookingRetrieve', code: 'X1' });
  await press('Save and Return');
  await vi.waitFor(() => expect(told).toHaveLength(1));
  // The failed reading must hold back the event, even though the address has already been sent.
  expect(events()).toEqual([]);
  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('hub of the journey'));
  expect(events()).toMatchObject([{ event_detail: 'manual_entry' }]);
  // One call for each of the two guests, both from the first press. The second press finds the
  // addresses in place and adds nothing.
  expect(await airline.calls('addPassengerAddress')).toHaveLength(2);
});

it('keeps the typed address when the stations load again', async () => {
  const { type, element } = await start('paxKey=P1&infant=false');
  await type('City', 'Cancun');
  await firstValueFrom(TestBed.inject(PrimaryResourcesService).getPrimaryResources());
  // Gives a rebuilt form the time to render. Checking earlier could find the old input and pass
  // wrongly.
  await TestBed.inject(ApplicationRef).whenStable();
  expect([...element.querySelectorAll('input')].map(({ value }) => value)).toContain('Cancun');
});
