import { TestBed } from '@angular/core/testing';
import { lastValueFrom } from 'rxjs';
import { travelAbroad } from '../../../testing/travel-abroad';
import { CheckInDataAccessService } from '../flow/check-in-data-access-service';
import { NationalityResidencePage } from './nationality-residence-page';

it('withdraws the acknowledgement of the requirements before a guest’s nationality changes, because a visa may be needed', async () => {
  const { airline, journeyKey, choose, tick, press, shown } = await travelAbroad(
    NationalityResidencePage,
    '/nationality-residence?paxKey=P2&infant=false',
  );
  await lastValueFrom(TestBed.inject(CheckInDataAccessService).verifyDocument(journeyKey, 'P2', false, 'AD'));
  await choose('Nationality', 'China');
  await tick('Apply to all guests');
  const before = (await airline.calls()).length;
  await press('Save and Return');
  await vi.waitFor(() => expect(shown()).toBe('hub of the journey'));
  const sent = (await airline.calls()).slice(before).map(({ operation }) => operation);
  expect(sent).toEqual(['verifiedDocument', 'invalidateDocument', 'addPassengerDetails', 'bookingRetrieve']);
});
