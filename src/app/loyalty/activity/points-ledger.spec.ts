import { TestBed } from '@angular/core/testing';
import { firstValueFrom } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { shownText } from '../../../testing/shown-text';
import { signIn } from '../../../testing/sign-in';
import { LoyaltyService } from '../../core/account/loyalty-service';
import { StoreService } from '../../core/state/store-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { PointsLedger } from './points-ledger';

async function open(trouble?: string) {
  const airline = new TestAirline();
  TestBed.configureTestingModule({
    providers: [airline.providers, { provide: BrowserService, useValue: {} }, { provide: NotificationService, useValue: {} }],
  });
  await signIn(airline, 'maya@tavro.example');
  const { loyaltyPointsSubject } = TestBed.inject(StoreService);
  loyaltyPointsSubject.next(5000);
  if (trouble) await airline.trouble({ operation: trouble, status: 503 });
  const fixture = TestBed.createComponent(PointsLedger);
  fixture.autoDetectChanges();
  const text = () => shownText(fixture.nativeElement as HTMLElement);
  const press = (name: string) =>
    [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')].find((button) => button.textContent.trim() === name)?.click();
  return { airline, text, press, loyaltyPointsSubject };
}

it('keeps the last balance if a request for it fails', async () => {
  const { airline, text, loyaltyPointsSubject } = await open('redeemable');
  await vi.waitFor(async () => expect(await airline.calls('redeemable')).toHaveLength(1));
  await vi.waitFor(() => expect(text()).toContain('Viewing 5 of'));
  expect(loyaltyPointsSubject.value).toBe(5000);
  expect(text()).toContain('5,000 Available TavroPoints');
});

it("shows the ledger in steps, and today's balance", async () => {
  const { text, press } = await open();
  await vi.waitFor(() => expect(text()).toContain('12,480 Available TavroPoints'));
  // The number of entries depends on the date.
  const all = await vi.waitUntil(() => /Viewing 5 of (2\d)/.exec(text())?.[1]);
  press('View More');
  await vi.waitFor(() => expect(text()).toContain(`Viewing 20 of ${all}`));
  press('View More');
  await vi.waitFor(() => expect(text()).toContain(`Viewing ${all} of ${all}`));
  expect(text()).not.toContain('View More');
});

it('lists a certificate as soon as the member has claimed it', async () => {
  const { text } = await open();
  await vi.waitFor(() => expect(text()).toContain('12,480 Available TavroPoints'));
  const all = Number(await vi.waitUntil(() => /Viewing 5 of (2\d)/.exec(text())?.[1]));
  await firstValueFrom(TestBed.inject(LoyaltyService).claimCertificateWithFeedback('TP500'));
  await vi.waitFor(() => expect(text()).toContain(`Viewing 5 of ${all + 1}`));
});

it("doesn't claim that there are no points if the ledger couldn't be loaded", async () => {
  const { text, press } = await open('ledger');
  await vi.waitFor(() => expect(text()).toContain("We couldn't load your activity."));
  expect(text()).not.toContain('You do not have any TavroPoints.');
  press('Try Again');
  await vi.waitFor(() => expect(text()).toContain('Viewing 5 of 2'));
});
