import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../testing/airline';
import { signIn } from '../../testing/sign-in';
import { dataOf } from '../core/api/failure';
import { MyTripsApiService } from './my-trips-api-service';

it('reads a standby list as anybody may, also for a member', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  await signIn(airline);
  const { standbyList } = dataOf(await firstValueFrom(TestBed.inject(MyTripsApiService).getStandbyList('leg')));
  expect(standbyList?.list).toBeInstanceOf(Array);
  const [call] = await airline.calls('standbyList');
  expect(call!.url).toContain('/my-trips/graph/public/standbyList');
  expect(call!.headers['authorization']).toBeUndefined();
  expect(call!.body).toMatchObject({ variables: { legKey: 'leg' } });
});
