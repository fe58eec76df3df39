/*
 * Runs the service against a fake airline and checks both the price returned and the request sent.
 * A session token is put in the store before the call.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../../../testing/airline';
import { anAvailability } from '../../../../../testing/availability';
import { NavApiService } from '../../../../core/api/nav-api-service';
import { journeysOf } from '../../../../core/model/flights/offered-journeys';
import { StoreService } from '../../../../core/state/store-service';
import { ApoService } from './apo-service';

const leg = (departureTimeUtc: string, arrivalTimeUtc: string) => ({ legInfo: { departureTimeUtc, arrivalTimeUtc } });

it('prices a carry-on bag by the total time from the first departure to the last arrival', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: airline.providers });
  const session = await firstValueFrom(TestBed.inject(NavApiService).getNewToken());
  TestBed.inject(StoreService).tokenSubject.next(session.data!);
  // From 06:00:00 to 10:45:59 is 4 h 45 min 59 s, which gives 4 * 60 + 45 = 285 with the seconds
  // dropped. The two flights alone would come to 166 minutes, so the test fails if the wait
  // between them is left out.
  const legs = [leg('2030-03-05T06:00:00Z', '2030-03-05T07:00:30Z'), leg('2030-03-05T09:00:00Z', '2030-03-05T10:45:59Z')];
  const [journey] = journeysOf(anAvailability([{ legs, departure: '2030-03-05T01:00:00' }]));

  // The request is sent on subscription or before, so the recorded calls are read after this.
  expect(await firstValueFrom(TestBed.inject(ApoService).getCarryOnPriceForJourney(journey!))).toBe(45);
  const [call] = await airline.calls('apo/v1/pricing');
  expect(call?.body).toMatchObject({
    inputParameters: [
      { code: 'JourneyTravelTime', values: [285] },
      { code: 'ChannelID', values: ['5'] },
      { code: 'RoleName', values: ['WWWA'] },
      { code: 'TripFirstTravelDate', values: ['2030-03-05T01:00:00'] },
    ],
  });
});
