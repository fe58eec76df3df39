import { TestBed } from '@angular/core/testing';
import { TestAirline } from '../../../testing/airline';
import { StoreService } from '../../core/state/store-service';
import { TC_HTTP_CLIENT, TC_SESSION_SERVICE } from './travel-commerce-tokens';

it('holds a request back until there is a session, and sends it with the current one', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  const store = TestBed.inject(StoreService);
  const url = `${airline.address}/monitoring/order`;
  const adaptation = TestBed.inject(TC_SESSION_SERVICE).manipulateRequest(url, 'POST', { Accept: 'application/json' });
  const expires = new Date(Date.now() + 600_000).toISOString();
  store.tokenSubject.next({ token: 'first', expires });
  const { headers } = await adaptation;
  store.tokenSubject.next({ token: 'second', expires });
  await TestBed.inject(TC_HTTP_CLIENT).post(url, '{}', headers!);
  const [call] = await airline.calls('order');
  expect(call).toMatchObject({ method: 'POST', headers: { accept: 'application/json', authorization: 'second' } });
});
