import type { Page } from '@playwright/test';
import { expect } from './airline';

const query = `query simpleAvailability($searchCriteria: SimpleAvailabilityRequest!) {
  simpleAvailability(searchCriteria: $searchCriteria) {
    availability { results { trips { journeysAvailableByMarket { journey { segments { identifier { carrierCode identifier } } } } } } }
  }
}`;

/** Opens the seats of a flight in 30 days by a travel agency's link, for which the app sells the trip first. */
export async function openTrip(page: Page, destination = 'LAS', origin = 'DEN') {
  const beginDate = new Date(Date.now() + 30 * 86_400_000).toISOString().slice(0, 10);
  const trip = { origin, destination, beginDate };
  const passengers = { types: [{ type: 'ADT', count: 1 }] };
  const variables = { searchCriteria: { ...trip, passengers } };
  const reply = await page.request.post('/gateway/availability/graph/public/simpleAvailability', {
    data: { operationName: 'simpleAvailability', query, variables },
  });
  const [found] = (await reply.json()).data.simpleAvailability.availability.results;
  const journeys = found.trips[0].journeysAvailableByMarket.journey as {
    segments: { identifier: { carrierCode: string; identifier: string } }[];
  }[];
  const { identifier: flight } = journeys.find(({ segments }) => segments.length === 1)!.segments[0]!;
  const link = {
    ...trip,
    passengers: JSON.stringify(passengers),
    outbound: `${flight.carrierCode}${flight.identifier}`,
    product: 'NOFLEX',
    sourceOrganization: 'KAYAK',
  };
  await page.goto(`/tabs/booking/seats?${new URLSearchParams(link)}`);
  await expect(page.getByText('Total')).toBeVisible();
}
