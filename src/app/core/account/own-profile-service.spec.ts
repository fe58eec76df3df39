/*
 * Checks that two profile changes requested at the same moment both survive in the store, although
 * the answer to the first is delayed.
 */
import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { signIn } from '../../../testing/sign-in';
import { StoreService } from '../state/store-service';
import { OwnProfileService } from './own-profile-service';

it('keeps the changes of two pages, even if the first is answered late', async () => {
  const airline = new TestAirline();
  TestBed.configureTestingModule({ providers: [airline.providers] });
  await signIn(airline, 'maya@tavro.example');
  await airline.trouble({ operation: 'updateProfile', late: 300 });
  const changes = [{ preferredFirstName: 'May' }, { preferredOrigin: 'SEA' }];
  const profiles = TestBed.inject(OwnProfileService);
  // Both changes are subscribed to before either is answered. The service holds the second back
  // until the first has ended, so the newer answer is written last.
  await Promise.all(changes.map((change) => firstValueFrom(profiles.change(() => change))));
  expect(TestBed.inject(StoreService).snapshot().user!.profile).toMatchObject({ preferredFirstName: 'May', preferredOrigin: 'SEA' });
});
