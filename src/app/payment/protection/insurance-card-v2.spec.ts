/*
 * Renders each of the two trip protection cards with a stubbed insurance service and holds both to
 * the same expectations. `show` creates the card, checks that it stays empty until a quote
 * arrives, sends the first quote and returns the handles that the tests use. Presses and offers go
 * in through the radio inputs and the quote subject, and the results are read from the DOM, the
 * form control and the recorded answers, links and view events.
 */
import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup } from '@angular/forms';
import { Subject } from 'rxjs';
import { describe } from 'vitest';
import { ViewEvents } from '../../core/analytics/views/view-events';
import { InsuranceSelectionEnum } from '../../core/model/forms/choice-rules';
import { CustomValidators } from '../../core/model/forms/custom-validators';
import type { OptimizationQuote } from '../../travel-commerce/insurance/tc-insurance-service';
import { TcInsuranceService } from '../../travel-commerce/insurance/tc-insurance-service';
import { InsuranceCard } from './insurance-card';
import { importantDisclosuresUrl, InsuranceCardV2 } from './insurance-card-v2';

// The assertions leave out the strings in `texts`, the one field that differs between the two
// classes, so a single suite fits both.
describe.each([
  ['the card', InsuranceCardV2],
  ['the older card', InsuranceCard],
])('%s for trip protection', (_, card) => {
  async function show(quote: Partial<OptimizationQuote> | null = null, inputs: Record<string, unknown> = {}) {
    const optimizationQuote$ = new Subject<OptimizationQuote | null>();
    const answers: boolean[] = [];
    const totalPremium = signal<number | undefined>(undefined);
    // A plain Subject replays nothing, so a quote sent before the card exists and has subscribed
    // would be lost.
    const insurance = {
      optimizationQuote$,
      totalPremium,
      // Records every write, not just the latest value, so a repeated answer would show up as an
      // extra entry.
      set isPurchasingInsurance(isWanted: boolean) {
        answers.push(isWanted);
      },
    };
    // Returns true only for a price above zero, and the card repeats the call on later quotes
    // until it gets true.
    const sendInsuranceViewItemEvent = vi.fn((premium?: number | null) => !!premium);
    TestBed.configureTestingModule({
      providers: [
        { provide: TcInsuranceService, useValue: insurance },
        { provide: ViewEvents, useValue: { sendInsuranceViewItemEvent } },
      ],
    });
    const insuranceSelection = new FormControl(InsuranceSelectionEnum.None, {
      nonNullable: true,
      validators: CustomValidators.insuranceSelectionValidator,
    });
    const clicked: string[] = [];
    // `inputs` is spread last, so a test can override a default or add an optional input.
    const all = { insuranceForm: new FormGroup({ insuranceSelection }), totalPrice: 320.5, insurancePrice: 21, ...inputs };
    const fixture = TestBed.createComponent<InsuranceCardV2>(card, {
      bindings: [
        ...Object.entries(all).map(([name, value]) => inputBinding(name, () => value)),
        outputBinding('linkClicked', (address: string) => clicked.push(address)),
      ],
    });
    await fixture.whenStable();
    const root = fixture.nativeElement as HTMLElement;
    const offer = async (next: Partial<OptimizationQuote> | null) => {
      optimizationQuote$.next(next);
      await fixture.whenStable();
    };
    // No quote has arrived yet, so `isLoaded` is false. Even a null quote ends this state, because
    // the card maps it to an object with empty html.
    expect(root.textContent.trim()).toBe('');
    await offer(quote);
    const option = (id: 'yes' | 'no') => root.querySelector<HTMLInputElement>(`#${id}`)!;
    const press = async (id: 'yes' | 'no') => {
      option(id).click();
      await fixture.whenStable();
    };
    return { fixture, root, insuranceSelection, answers, clicked, option, press, offer, totalPremium, sendInsuranceViewItemEvent };
  }

  it('accepts an answer once, and then a different one', async () => {
    const { root, press, answers, insuranceSelection } = await show();
    expect(root.textContent).toMatch(/Protect \$320\.50 of your trip cost for only\s+\$21\.00 total/);
    await press('yes');
    await press('yes');
    expect([answers, insuranceSelection.value]).toEqual([[true], InsuranceSelectionEnum.Yes]);
    expect(root.textContent).toContain('Success! Your trip is protected!');
    await press('no');
    expect([answers, insuranceSelection.value]).toEqual([[true, false], InsuranceSelectionEnum.No]);
    expect(root.textContent).toContain('Yes, add protection for only $21.00');
  });

  it("can be answered below the insurer's own page, whose scripts don't run and whose links don't leave the payment", async () => {
    const html = '<h3>Stay safe</h3><img src="x" onerror="window.harmed = true"><a href="https://insurer.example/plan">Plan</a>';
    const { root, press, answers, clicked, option } = await show({ html });
    expect(root.textContent).toContain('Stay safe');
    expect(root.textContent).not.toContain('Trip delay coverage');
    expect(root.querySelector('[onerror]')).toBeNull();
    // `click()` also works on an input inside a hidden ancestor, so the press below wouldn't prove
    // that the question can be seen.
    expect(option('yes').closest('[hidden], .hidden')).toBeNull();
    await press('yes');
    expect(answers).toEqual([true]);

    const links = [...root.querySelectorAll('a')];
    // `dispatchEvent` returns false only if a listener called `preventDefault` on a cancelable
    // event, and the click must bubble to reach the listener on the host.
    const followed = links.map((link) => link.dispatchEvent(new MouseEvent('click', { bubbles: true, cancelable: true })));
    expect(followed).toEqual(links.map(() => false));
    expect([clicked[0], clicked.at(-1)]).toEqual(['https://insurer.example/plan', importantDisclosuresUrl]);
    expect(clicked).toHaveLength(links.length);
  });

  it("follows the answer in the page's form, and shows that an answer is missing", async () => {
    const { fixture, root, option, press, answers, insuranceSelection } = await show();
    insuranceSelection.markAsTouched();
    await fixture.whenStable();
    expect(root.querySelector('fieldset')?.getAttribute('aria-invalid')).toBe('true');
    // The answer changes outside the card, which notices it through the control's events.
    insuranceSelection.setValue(InsuranceSelectionEnum.No);
    await fixture.whenStable();
    expect(option('no').checked).toBe(true);
    expect(root.querySelector('fieldset')?.hasAttribute('aria-invalid')).toBe(false);
    // The control already holds No, so `onRadioClicked` returns before it writes to the service.
    await press('no');
    expect(answers).toEqual([]);
  });

  it("accepts no answer while the trip is being paid with a card that can't pay for it", async () => {
    // The quote does carry html, but the error state makes the card's `html` empty.
    const { root, option } = await show({ html: '<p>Stay safe</p>' }, { instantCreditErrorState: true });
    expect([option('yes').disabled, option('no').disabled]).toEqual([true, true]);
    expect(root.textContent).toContain("can't be used to pay for trip protection");
    expect(root.textContent).not.toContain('Stay safe');
  });

  it('reports once that the traveller has seen the plan, as soon as it has a price', async () => {
    const { offer, totalPremium, sendInsuranceViewItemEvent } = await show();
    // Setting the price sends nothing by itself, because the card reads it when a quote arrives.
    totalPremium.set(21);
    await offer({ html: 'A' });
    await offer({ html: 'B' });
    // The null quote in `show` reports undefined and gets false, quote A reports 21 and gets true,
    // and quote B is no longer reported.
    expect(sendInsuranceViewItemEvent.mock.calls).toEqual([[undefined], [21]]);
  });
});
