/*
 * Checks what happens to a member's trip when the bank grants the airline's card or can't let it
 * pay yet. A testing airline stands behind the requests, while the browser, dialogs, modals and
 * insurance are stubs. Both tests begin with start, which signs in, sells a trip and links the
 * member to it. They then send a decision with apply and wait for its effects, since the answer
 * arrives asynchronously.
 */
import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { firstValueFrom, of, Subject } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { sellTrip } from '../../../testing/sell-trip';
import { signIn } from '../../../testing/sign-in';
import { PersonService } from '../../core/account/person-service';
import { CmsService } from '../../core/cms/cms-service';
import { InsuranceSelectionEnum } from '../../core/model/forms/choice-rules';
import { getSsrs } from '../../core/requests/booked-ssrs';
import { NavLoginService } from '../../core/session/nav-login-service';
import { StoreService } from '../../core/state/store-service';
import { GoogleAnalyticsService } from '../../platform/analytics/google-analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NotificationService } from '../../platform/notifications/notification-service';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import { DialogService } from '../../ui/modal/dialog-service';
import { ModalService } from '../../ui/modal/modal-service';
import { PaymentService } from '../purchase/payment-service';
import { PaymentSubmission } from '../submission/payment-submission';
import { CardOfferOnPage } from './card-offer-on-page';

/** Maya has answered Yes to trip protection and sees the offer. */
async function start() {
  const airline = new TestAirline();
  // Serves as both the modal's result and the value expected from cardChosen, which shows that the
  // traveller's choice is passed on unchanged.
  const chosen = { cardNumber: '****1001' };
  const modal = { present: () => Promise.resolve(), onDidDismiss: () => Promise.resolve({ data: chosen }) };
  // The type argument spells out only the settings the tests read, so the stored cards can be
  // taken from mock.lastCall without a cast.
  const createModal = vi.fn<(settings: { componentProps: { storedPayments: { paymentMethodCode: string }[] } }) => Promise<typeof modal>>(
    () => Promise.resolve(modal),
  );
  // Stays a plain mutable object because the first test reads this same instance again to see the
  // flag turned to false.
  const insurance = { isPurchasingInsurance: true };
  const phase = signal('idle');
  const outcome$ = new Subject<object>();
  const browser = {
    openPage: vi.fn<(url: string) => Promise<boolean>>(() => Promise.resolve(true)),
    close: vi.fn(() => Promise.resolve()),
  };
  const dialogs = { open: vi.fn() };
  const showSticky = vi.fn<(words: string) => Promise<void>>(() => Promise.resolve());
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      { provide: BrowserService, useValue: browser },
      {
        provide: CmsService,
        useValue: { getCobrandPaymentPageContent: () => of([{ contentState: 'PREAPPROVED_APPLY', ctaText: 'Apply now' }]) },
      },
      { provide: DialogService, useValue: dialogs },
      { provide: GoogleAnalyticsService, useValue: { pushTag: vi.fn() } },
      { provide: ModalService, useValue: { createModalWithAnalyticsEvent: createModal } },
      { provide: NotificationService, useValue: { showSticky } },
      { provide: PaymentService, useValue: { totalDue: signal(250) } },
      { provide: PaymentSubmission, useValue: { phase, outcome$ } },
      { provide: TcInsuranceService, useValue: insurance },
    ],
  });
  const user = await signIn(airline);
  const store = TestBed.inject(StoreService);
  const { booking } = await sellTrip({ fits: ({ segments }) => segments.length === 1 });
  // The trip has a session of its own.
  await firstValueFrom(TestBed.inject(NavLoginService).navLogin(store.tokenSubject.value!));
  await firstValueFrom(TestBed.inject(PersonService).getPerson());
  const [first, ...others] = booking.passengers;
  // Puts the member's customer number on the first passenger, so the signed-in user is one of the
  // travellers. The spreads copy what changes and leave the sold booking as it was.
  store.bookingSubject.next({
    ...booking,
    passengers: [{ ...first!, value: { ...first!.value, customerNumber: user.customerNumber } }, ...others],
  });
  const insuranceForm = new FormGroup({ insuranceSelection: new FormControl(InsuranceSelectionEnum.None, { nonNullable: true }) });
  // The control is nonNullable, so a later reset returns it to its initial None rather than to
  // null. That is the value the first test expects.
  insuranceForm.setValue({ insuranceSelection: InsuranceSelectionEnum.Yes });
  const cardChosen = vi.fn();
  const fixture = TestBed.createComponent(CardOfferOnPage, {
    bindings: [inputBinding('insuranceForm', () => insuranceForm), outputBinding('cardChosen', cardChosen)],
  });
  fixture.autoDetectChanges();
  const button = () => (fixture.nativeElement as HTMLElement).querySelector('button');
  // Comparing with exactly false also covers the time before the button is rendered: button() is
  // then null, and the optional chaining gives undefined.
  await vi.waitFor(() => expect(button()?.disabled).toBe(false));
  /** Applies for the card and lets the bank decide. */
  const apply = async (decision: string) => {
    // The click has to come first, because the next line takes the address from the latest
    // openPage call. Nothing is awaited in between, so the page must be opened synchronously.
    button()!.click();
    await fetch(browser.openPage.mock.lastCall![0], { method: 'POST', body: new URLSearchParams({ decision }) });
  };
  return {
    airline,
    store,
    insurance,
    insuranceForm,
    phase,
    outcome$,
    browser,
    dialogs,
    showSticky,
    createModal,
    cardChosen,
    chosen,
    apply,
    button,
  };
}

it('lets a newly granted card pay, with its perks added once and without trip protection', async () => {
  const { airline, store, insurance, insuranceForm, outcome$, browser, showSticky, createModal, cardChosen, chosen, apply } = await start();
  await apply('A');
  await vi.waitFor(() => expect(cardChosen).toHaveBeenCalledWith(chosen));
  expect(browser.close).toHaveBeenCalledOnce();
  expect(showSticky).toHaveBeenCalledExactlyOnceWith(expect.stringContaining('trip protection is removed'), expect.anything());
  expect([insurance.isPurchasingInsurance, insuranceForm.value.insuranceSelection]).toEqual([false, InsuranceSelectionEnum.None]);
  await vi.waitFor(() => expect(getSsrs(store.bookingSubject.value, { ssrCodes: ['WIFI', 'PRTY'] })).toHaveLength(4));
  // The four perks must come from a single request; a second call would mean that one approval had
  // added them twice.
  expect(await airline.calls('addSsrs')).toHaveLength(1);
  // Takes the card from the list handed to the modal, so the test also depends on the new card
  // being in that list.
  const card = createModal.mock.lastCall![0].componentProps.storedPayments.find(({ paymentMethodCode }) => paymentMethodCode === 'VB');
  store.selectedStoredPayment.next(card as never);
  expect(insuranceForm.disabled).toBe(true);
  // No wait follows, so the form must be enabled again while the outcome is being emitted.
  outcome$.next({ is: 'refused' });
  expect(insuranceForm.disabled).toBe(false);
}, 60_000);

it('says so when the new card can’t pay yet, and no longer offers it', async () => {
  const { dialogs, createModal, apply, button } = await start();
  await apply('BA8');
  await vi.waitFor(() => expect(dialogs.open).toHaveBeenCalledOnce());
  // Null means that the whole offer is gone; a button that is merely disabled would not pass.
  await vi.waitFor(() => expect(button()).toBeNull());
  // Comes after both waits, when the decision has taken effect. Checked earlier, it would pass
  // even if a modal were about to open.
  expect(createModal).not.toHaveBeenCalled();
}, 60_000);
