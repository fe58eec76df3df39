import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { of } from 'rxjs';
import { shownText } from '../../../testing/shown-text';
import { NavApiService } from '../../core/api/nav-api-service';
import { VexaApiService } from '../../core/api/vexa-api-service';
import type { User } from '../../core/model/account';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { ErrorService } from '../../platform/errors/error-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { FlightCreditsComponent } from './flight-credits-component';

async function show(answer: object | null, isKnown = true, user = {} as User) {
  const ask = vi.fn<() => Observable<object>>(() => of(answer ? { data: { personsAccount: answer } } : { errors: [{ message: 'no' }] }));
  TestBed.configureTestingModule({
    providers: [
      { provide: NavApiService, useValue: { graph: ask } },
      { provide: VexaApiService, useValue: {} },
      { provide: NotificationService, useValue: {} },
      { provide: ErrorService, useValue: {} },
      { provide: GoogleAnalyticsService, useValue: {} },
    ],
  });
  TestBed.inject(StoreService).userSubject.next(user);
  if (isKnown) TestBed.inject(StoreService).personSubject.next({ personKey: 'x' });
  const fixture = TestBed.createComponent(FlightCreditsComponent);
  await fixture.whenStable();
  return { ask, fixture, text: () => shownText(fixture.nativeElement as HTMLElement) };
}

it('shows the last day of a credit as the airline has it, also in American time zones', async () => {
  vi.stubEnv('TZ', 'America/New_York');
  const credit = { createdDate: '2023-01-31T15:00:00', expiration: '2024-01-31T00:00:00', amount: 1500, available: 1234.5 };
  const { text } = await show({ totalAvailable: 1234.5, collections: [credit, { ...credit, expiration: null }] });
  expect(text()).toContain('$1,234.50 Flight Credits');
  expect(text()).toMatch(/Jan 31, 2023 Valid Until: Jan 30, 2024 Total Issued: \$1,500.00 Jan 30, 2024 \$1,500.00 \$1,234.50/);
  expect(text().match(/Valid Until:/g)).toHaveLength(1);
});

it.each([
  ['nothing', { totalAvailable: 0, collections: [] }, true],
  ['no person who could have any', null, false],
])('says that there are no credits when there is %s', async (_, answer, isKnown) => {
  const { text } = await show(answer, isKnown);
  expect(text()).toContain('$0 Flight Credits');
  expect(text()).toContain('You do not have any flight credits.');
});

it('reports an error, not an empty account, when the person could not be read, and then reads both again', async () => {
  const { text, ask, fixture } = await show(null, false, { pssId: '7' } as User);
  expect(text()).toContain("We couldn't load your flight credits.");
  ask.mockReturnValue(of({ data: { user: { personKey: 'x' }, person: { personKey: 'x' }, personsAccount: { totalAvailable: 5 } } }));
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  await fixture.whenStable();
  expect(text()).toContain('$5.00 Flight Credits');
});

it('reports an error instead of "$0" when the credits could not be read, and tries again', async () => {
  const { text, ask, fixture } = await show(null);
  expect(text()).toContain("We couldn't load your flight credits.");
  expect(text()).not.toContain('$0');
  ask.mockReturnValue(of({ data: { personsAccount: { totalAvailable: 5, collections: [] } } }));
  (fixture.nativeElement as HTMLElement).querySelector('button')!.click();
  await fixture.whenStable();
  expect(text()).toContain('$5.00 Flight Credits');
});
