import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideIonicAngular } from '@ionic/angular/provide';
import { StoreService } from '../../core/state/store-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { AlertService } from './alert-service';
import { ModalLayout } from './modal-layout';
import { ModalService } from './modal-service';

@Component({
  selector: 'app-price-details',
  imports: [ModalLayout],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <booking-mobile-modal-layout>
      <h2 header-content>Price Details</h2>
      <div body-content>
        <button id="tagged" data-ga="taxes">Taxes</button>
        <button id="card" data-ga="payment-info">Card 4111</button>
        <button id="plain">Continue</button>
        <button id="icon"><img alt="" /></button>
      </div>
    </booking-mobile-modal-layout>
  `,
})
class PriceDetails {}

const reported: string[] = [];
const analytics: AnalyticsService = {
  sendModalViewEvent: (name) => reported.push(`view ${name}`),
  sendClickEvent: (label, detail) => reported.push(`${detail} ${label}`),
};
let modals: ModalService;

beforeEach(() => {
  reported.length = 0;
  TestBed.configureTestingModule({
    providers: [provideIonicAngular({ animated: false, useSetInputAPI: true }), { provide: AnalyticsService, useValue: analytics }],
  });
  modals = TestBed.inject(ModalService);
});

async function open(modalName?: string) {
  const modal = await modals.createModalWithAnalyticsEvent({ component: PriceDetails, modalName });
  await modal.present();
  return modal;
}

it.each([
  ['#tagged', 'prices:taxes'],
  ['#card', 'prices:stored-payment'],
  ['#plain', 'prices: Continue'],
  ['#icon', 'prices: unnamed-button'],
])('reports a press on %s as "%s", and doesn\'t report the closing after it', async (button, label) => {
  const modal = await open('prices');
  modal.querySelector<HTMLElement>(button)!.click();
  await modal.dismiss();
  expect(reported).toEqual(['view prices', `track_click ${label}`]);
});

it('closes its modals when the member logs out in another tab, but not when a login is refused', async () => {
  const modal = await open();
  const dismiss = vi.spyOn(modal, 'dismiss');
  const { onLogOutSubject } = TestBed.inject(StoreService);
  onLogOutSubject.next('refused');
  expect(dismiss).not.toHaveBeenCalled();
  onLogOutSubject.next();
  expect(dismiss).toHaveBeenCalledOnce();
  await modal.onDidDismiss();
});

it('reports the closing of a modal only if nothing was pressed and it returns no result', async () => {
  await (await open()).dismiss();
  await (await open('prices')).dismiss({ total: 79 });
  const closedByIcon = await open('prices');
  closedByIcon.querySelector<HTMLElement>('#ti-close-modal-button')!.click();
  await closedByIcon.onDidDismiss();
  expect(reported).toEqual([
    'view modal-unspecified',
    'track_click modal-unspecified:X',
    'view prices',
    'view prices',
    'track_click prices:X',
  ]);
});

it('opens a modal once when the traveller taps twice, and reports it once', async () => {
  const [first, second] = await Promise.all([open('prices'), open('prices')]);
  expect(second).toBe(first);
  expect(document.querySelectorAll('ion-modal')).toHaveLength(1);
  await first.dismiss();
  expect(reported).toEqual(['view prices', 'track_click prices:X']);
  const later = await open('prices');
  expect(later).not.toBe(first);
  await later.dismiss();
});

it('opens two alerts at once if their texts differ', async () => {
  const alerts = TestBed.inject(AlertService);
  const create = (message: string) => alerts.create({ message, buttons: [] });
  const [late, lateAgain, sold] = await Promise.all(['Your flight is late', 'Your flight is late', 'Seat 1A is taken'].map(create));
  expect(lateAgain).toBe(late);
  expect(sold).not.toBe(late);
});

it("uses the heading as the modal's name for screen readers", async () => {
  const modal = await open();
  expect(modal.shadowRoot?.querySelector('[role=dialog]')?.getAttribute('aria-label')).toBe('Price Details');
});

it('closes all modals from the top down, and stops at one that refuses to close', async () => {
  expect(await modals.dismissAll()).toBeNull();
  const lower = await open();
  const refusing = await open();
  refusing.canDismiss = false;
  const upper = await open();
  await modals.dismissAll();
  expect([lower, refusing, upper].map((modal) => modal.isConnected)).toEqual([true, true, false]);
  refusing.canDismiss = true;
  await modals.dismissAll();
  expect(lower.isConnected).toBe(false);
});
