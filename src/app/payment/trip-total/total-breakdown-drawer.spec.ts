import { ChangeDetectionStrategy, Component, inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { EMPTY } from 'rxjs';
import { shownText, textWithPrices } from '../../../testing/shown-text';
import { TestFlags } from '../../../testing/test-flags';
import { aHotelInTheTotal, aTripTotal } from '../../../testing/trip-totals';
import { FeatureFlag } from '../../core/model/feature-flag';
import { UpliftService } from '../pay-monthly/uplift-service';
import { PaymentSubmission } from '../submission/payment-submission';
import { PaymentTotal } from './payment-total';
import { computeExpandedHeight, panelHeight } from './sheet-height';

it.each([
  [900, 0, 120, 693],
  [900, 56, 120, 637],
  [400, 0, 100, 250],
  [400, 0, 500, 0],
])('lets the sheet rise to the header on a screen of %s px, with %s px below the page', (screen, below, footer, expected) => {
  expect(panelHeight(computeExpandedHeight(screen, below), footer)).toBe(expected);
});

/** Monthly payments are not offered. */
const uplift = { currentStatus: signal(''), showFromPricing: signal(false), orderAmount: signal(0), currentStatusStream$: EMPTY };

const submission = { provide: PaymentSubmission, useValue: { phase: signal('idle') } };

async function open() {
  const flags = new TestFlags({ [FeatureFlag.PaymentRedesignDrawer]: true });
  TestBed.configureTestingModule({ providers: [flags.provider, { provide: UpliftService, useValue: uplift }, submission] });
  const continueClicked = vi.fn<() => void>();
  const [isCompact, isBusy, isOff] = [signal(true), signal(false), signal(false)];
  const fixture = TestBed.createComponent(PaymentTotal, {
    bindings: [
      inputBinding('data', () => aTripTotal({ addOns: [aHotelInTheTotal] })),
      inputBinding('isCompact', isCompact),
      inputBinding('isBusy', isBusy),
      inputBinding('isOff', isOff),
      inputBinding('submitButtonText', () => 'Pay Now'),
      inputBinding('showPromoForm', () => true),
      outputBinding('continueClicked', continueClicked),
    ],
  });
  document.body.append(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const find = (name: string) => [...element.querySelectorAll('button')].find(({ textContent }) => textContent.includes(name));
  return {
    element,
    continueClicked,
    flags,
    isCompact,
    isBusy,
    isOff,
    find,
    settle: () => fixture.whenStable(),
    async press(name: string) {
      find(name)!.click();
      await fixture.whenStable();
    },
  };
}

it('closes the sheet before it pays, and offers it again once it has closed', async () => {
  const { element, find, press, continueClicked, settle } = await open();
  element.querySelector('shared-uplift-from-pricing[hidden]')!.remove();
  expect(textWithPrices(element.querySelector('.page-bar')!)).toBe(
    'View Cost Breakdown Have a Promo Code? Total Due $634.20 Due at Property: $25.00 Pay Now',
  );
  await press('View Cost Breakdown');
  expect(element.querySelector('[role=dialog]')).not.toBeNull();
  expect(find('View Cost Breakdown')).toBeUndefined();
  await press('Pay Now');
  expect(continueClicked).toHaveBeenCalledOnce();
  expect(element.querySelector('[role=dialog]')).toBeNull();
  // There are no transitions in this test, as with reduced motion.
  await vi.waitFor(async () => {
    await settle();
    expect(find('View Cost Breakdown')).toBeDefined();
  });
});

it.each(['isBusy', 'isOff'] as const)('ignores presses while %s is set', async (state) => {
  const { press, continueClicked, settle, ...states } = await open();
  states[state].set(true);
  await settle();
  await press('Pay Now');
  expect(continueClicked).not.toHaveBeenCalled();
});

@Component({
  imports: [PaymentTotal],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-payment-total isCompact [data]="data" [hasOwnButton]="true">
      <button payButton type="button" (click)="$event.stopPropagation()">Wallet</button>
    </shared-payment-total>
  `,
})
class WithWallet {
  protected readonly data = aTripTotal();
}

it('also closes the sheet for a wallet, whose button stops the click event', async () => {
  const flags = new TestFlags({ [FeatureFlag.PaymentRedesignDrawer]: true });
  TestBed.configureTestingModule({ providers: [flags.provider, { provide: UpliftService, useValue: uplift }, submission] });
  const fixture = TestBed.createComponent(WithWallet);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const isOpen = () => !!element.querySelector('[role=dialog]');
  for (const [name, opens] of [
    ['View Cost Breakdown', true],
    ['Wallet', false],
  ] as const) {
    [...element.querySelectorAll('button')].find(({ textContent }) => textContent.includes(name))!.click();
    await fixture.whenStable();
    expect(isOpen()).toBe(opens);
  }
});

it('shows the card and the promo code field on a wide screen, and while the drawer is switched off', async () => {
  const { element, flags, isCompact, settle } = await open();
  isCompact.set(false);
  await settle();
  expect(shownText(element)).toMatch(/^Promo Code Apply Trip Total/);
  isCompact.set(true);
  flags.switch({ [FeatureFlag.PaymentRedesignDrawer]: false });
  await settle();
  expect(element.querySelector('.page-bar')).toBeNull();
});
