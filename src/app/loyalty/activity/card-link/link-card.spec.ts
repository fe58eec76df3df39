/*
 * Runs the card form against a simulated airline and reads the outcome from the dialogs that open.
 * Each test signs in through the shared setup, fills in a code, presses the button and waits for a
 * dialog title. Besides plain refusals, the tests cover an answer that is late, lost or an error,
 * where the dialog and the card holder state must still come out right.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { TestAirline } from '../../../../testing/airline';
import { signIn } from '../../../../testing/sign-in';
import { StoreService } from '../../../core/state/store-service';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { NotificationService } from '../../../platform/notifications/notification-service';
import { DialogService } from '../../../ui/modal/dialog-service';
import { LinkCard } from './link-card';

// Dialogs live in an overlay outside the fixture, so they would otherwise stay open after a test.
afterEach(() => TestBed.inject(DialogService).closeAll());

async function open() {
  const airline = new TestAirline();
  const analytics = { sendClickEvent: () => undefined, sendModalViewEvent: () => undefined };
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      { provide: AnalyticsService, useValue: analytics },
      provideRouter([]),
      { provide: NotificationService, useValue: { dismiss: () => undefined } },
    ],
  });
  await signIn(airline, 'maya@tavro.example');
  const fixture = TestBed.createComponent(LinkCard);
  fixture.autoDetectChanges();
  await fixture.whenStable();
  const button = (fixture.nativeElement as HTMLElement).querySelector('button')!;
  const { openDialogs } = TestBed.inject(DialogService);
  // Looks at the dialog opened last, and polls because the answer arrives some time after the
  // click.
  const told = (title: string) => vi.waitFor(() => expect(openDialogs.at(-1)?.overlayRef.overlayElement.textContent).toContain(title));
  return { airline, fixture, button, openDialogs, told };
}

it.each([
  ['2200000041', 'Name and/or date of birth do not match.'],
  ['2200000040', 'This card is already linked.'],
  ['2200000000', "Something's not quite right."],
])('explains why the card with the code %s was not linked', async (code, title) => {
  const { fixture, button, told } = await open();
  fixture.componentInstance.fillIn(code);
  await fixture.whenStable();
  button.click();
  await told(title);
  expect(TestBed.inject(StoreService).isCardHolderSubject.value).toBeFalsy();
});

it('takes only the digits from a link, sends nothing by itself, and makes the member a card holder at once', async () => {
  const { airline, fixture, button, openDialogs, told } = await open();
  // The digits are 22001234567890, and the first ten of them are kept.
  fixture.componentInstance.fillIn('22-00<b>123456</b>7890');
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).querySelector('input')!.value).toBe('2200123456');
  // Filling in the code must not send it. That takes a press of the button.
  expect(await airline.calls('mergeLoyaltyAccount')).toHaveLength(0);
  await airline.trouble({ operation: 'mergeLoyaltyAccount', status: 503 });
  button.click();
  await told("Something's not quite right.");
  // The retry button sits in the overlay, so it is searched for there and not in the fixture.
  const again = [...openDialogs[0]!.overlayRef.overlayElement.querySelectorAll('button')].find(({ textContent }) =>
    textContent.includes('Again'),
  );
  again!.click();
  await told('Way to go!');
  // The service starts loading the card holder state without waiting for it, so the dialog can
  // open before the state has changed.
  await vi.waitFor(() => expect(TestBed.inject(StoreService).isCardHolderSubject.value).toBe(true));
});

it('still tells the member about the card after they have left the page', async () => {
  const { airline, fixture, button, told } = await open();
  fixture.componentInstance.fillIn('2200123456');
  await fixture.whenStable();
  // The delay leaves time to destroy the component while the request is still under way.
  await airline.trouble({ operation: 'mergeLoyaltyAccount', late: 100 });
  button.click();
  fixture.destroy();
  await told('Way to go!');
  await vi.waitFor(() => expect(TestBed.inject(StoreService).isCardHolderSubject.value).toBe(true));
});

it('finds out that the card was linked although the answer was lost', async () => {
  const { airline, fixture, button, told } = await open();
  fixture.componentInstance.fillIn('2200123456');
  await fixture.whenStable();
  await airline.trouble({ operation: 'mergeLoyaltyAccount', lost: true });
  button.click();
  await told('Way to go!');
  // No polling is needed: when the answer is lost, success is concluded from the card holder state
  // itself, so that has changed before the dialog opens.
  expect(TestBed.inject(StoreService).isCardHolderSubject.value).toBe(true);
});
