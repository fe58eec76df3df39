/*
 * Renders the card for a level 3 buddy discount of 50% and checks its texts, its disabled state
 * and its select button. The services are replaced by minimal stubs. The open helper plays the
 * parent: it stores the emitted choice in a signal and feeds it back as the selected input, so
 * pressing the button really toggles the card.
 */
import { inputBinding, outputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { shownText } from '../../../../testing/shown-text';
import { ChoiceBenefitCode } from '../../../core/model/select-benefits';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { SelectBenefitsService } from '../select-benefits-service';
import { SelectBenefitCard } from './select-benefit-card';

const offer = { uuid: 'd3', code: ChoiceBenefitCode.BDDY, quantity: 1, metadata: '{"percentage":50}' };

async function open(disabled: boolean, existingBuddyDiscount = 100) {
  const chosen = signal<ChoiceBenefitCode | undefined>(undefined);
  const sendClickEvent = vi.fn();
  const levels = [4, 5].map((levelId) => ({ levelId }));
  // The card's tier is 3, which reads id 4 and so the 50% offer. Id 5 holds the 100% offer of
  // level 4, needed to name the level of an existing 100% discount.
  const discountOf = { 4: offer, 5: { ...offer, metadata: '{"percentage":100}' } };
  // Object.entries returns string keys, but the lookup uses numbers, and a Map doesn't treat "4"
  // and 4 as equal.
  const offers = new Map(Object.entries(discountOf).map(([id, each]) => [Number(id), { levelId: Number(id), choiceBenefits: [each] }]));
  TestBed.configureTestingModule({
    providers: [
      { provide: AnalyticsService, useValue: { sendClickEvent } },
      { provide: SelectBenefitsService, useValue: { benefitsPerLevel: () => offers, allLevels: () => ({ levels }) } },
    ],
  });
  const fixture = TestBed.createComponent(SelectBenefitCard, {
    bindings: [
      inputBinding('benefitType', () => ChoiceBenefitCode.BDDY),
      inputBinding('tier', () => 3),
      inputBinding('disabled', () => disabled),
      inputBinding('selected', () => chosen() === ChoiceBenefitCode.BDDY),
      outputBinding('cardSelected', (code: ChoiceBenefitCode | undefined) => chosen.set(code)),
      inputBinding('existingBuddyDiscount', () => existingBuddyDiscount),
    ],
  });
  await fixture.whenStable();
  const card = fixture.nativeElement as HTMLElement;
  const press = async (name: string) => {
    // Takes the first button whose text contains the name, so "Select" would also match
    // "Selected". A missing button makes the test throw.
    [...card.querySelectorAll('button')].find(({ textContent }) => textContent.includes(name))!.click();
    await fixture.whenStable();
  };
  return { card, press, chosen, sendClickEvent };
}

it('explains a benefit on request', async () => {
  const { card, press } = await open(false);
  await press('More Info');
  expect([...card.querySelectorAll('li')].map(shownText)).toEqual([
    'Buddy Discounts apply to one traveler per reservation.',
    expect.stringMatching(/^Discount will automatically apply at checkout to all your Tavro reservations that/),
    'You must be on the reservation and fly for this discount to be applied.',
    'You and the other traveler must fly before the expiration date.',
    expect.stringMatching(/^Buddy Discounts cannot be stacked. For example/),
    'Applies to base fare (which excludes taxes and fees).',
    'Cannot be used with No Flex Fares.',
  ]);
});

// Only 25 is both lower than 50 and above 0. An equal discount isn't replaced, and 0 means that
// there is none to replace.
it.each([
  [25, true],
  [50, false],
  [0, false],
])('says that a 50%% discount replaces one of %i%%: %s', async (existing, isSaid) => {
  const { card } = await open(false, existing);
  const text = `It replaces your ${existing}% Buddy Discount, because they can't be combined.`;
  expect(shownText(card).includes(text)).toBe(isSaid);
});

it('says for which level the higher discount was chosen, and offers no lower one beside it', async () => {
  const { card } = await open(true);
  // Level 3 offers 50% and level 4 offers 100%, so the existing 100% is traced to Tavry Club.
  expect(shownText(card)).toMatch(/^Multi-use 50% Buddy Discount You have already selected the Multi-use 100% .* your Tavry Club benefit/);
  expect(card.querySelector('button')).toBeNull();
});

it('keeps the focus on its button while the member changes their mind, and reports only choices', async () => {
  const { card, press, chosen, sendClickEvent } = await open(false);
  // The element is kept for the whole test, so the last check also fails if the card swaps the
  // button for a new one.
  const button = card.querySelector<HTMLElement>('[aria-pressed]')!;
  // Calling click() from a script doesn't move the focus, so it has to be set here.
  button.focus();
  await press('Select');
  expect([chosen(), button.ariaPressed, button.className.includes('secondary')]).toEqual([ChoiceBenefitCode.BDDY, 'true', false]);
  await press('Selected');
  expect([chosen(), document.activeElement === button]).toEqual([undefined, true]);
  // Two presses leave a single event, because removing the choice isn't tracked.
  expect(sendClickEvent.mock.calls).toEqual([['select-benefit', ChoiceBenefitCode.BDDY]]);
});
