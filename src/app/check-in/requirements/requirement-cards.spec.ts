/*
 * Checks how the requirements of several guests merge into cards, when a list counts as
 * acknowledged, and what a link shows. The helpers build small inputs and reduce each card to the
 * four values compared.
 */
import type { TravelRequirements } from './requirement-cards';
import { allCardsAcknowledged, buildRequirementCards, urlHost } from './requirement-cards';

/**
 * The description defaults to the title, so items with equal titles count as the same text even if
 * their keys differ.
 */
const item = (title: string, itemKey = '', description = title) => ({ title, itemKey, description, links: [] });
const guest = (passengerName: string, items: ReturnType<typeof item>[], errorCode: string | null = null) => ({
  passengerName,
  items,
  errorCode,
});
const cards = (requirements: TravelRequirements) =>
  buildRequirementCards(requirements).map(({ itemKey, headline, travelers, showBadge }) => [itemKey, headline, travelers, showBadge]);

// The shared "Forms" keeps its key over Ada's, and Ben joins Ada's visa card. Dan has an error
// code, so his passport makes no card and three guests count; all three need "Health", hence "All
// travelers".
it('makes one card for a requirement that several guests share, and names them', () => {
  const visa = item('Visa', 'visa');
  expect(
    cards({
      sharedItems: [item('Forms', 'form')],
      passengerResults: [
        guest('Ada', [item('Forms', 'again'), visa, item('Health')]),
        guest('Ben', [item('Visa', 'other key'), item('Health')]),
        guest('Cleo', [item('Health'), item('Customs', '', 'Cash')]),
        guest('Dan', [item('Passport')], 'T1'),
      ],
    }),
  ).toEqual([
    ['form', 'Entry Form', 'All travelers', true],
    ['visa', 'Entry Authorization', 'Ada, Ben', true],
    ['card-0', 'Health Requirements', 'All travelers', true],
    ['card-1', 'Customs', 'Cleo', true],
  ]);
});

it('has no badge for a lone guest', () => {
  expect(cards({ passengerResults: [guest('Ada', [item('Travel')])] })).toEqual([
    ['card-0', 'Proof of Onward Travel', 'All travelers', false],
  ]);
});

it('counts a list as acknowledged only when it has cards and all of them are', () => {
  const list = buildRequirementCards({ sharedItems: [item('Visa'), item('Forms')] });
  const acknowledged = list.map((card) => ({ ...card, isAcknowledged: true }));
  expect([[], list, [list[0]!, acknowledged[1]!], acknowledged].map(allCardsAcknowledged)).toEqual([false, false, false, true]);
});

// 443 is the default port of https, so `URL` drops it from the host, while 8443 stays.
it.each([
  ['https://entry.example:8443/form?a=1', 'entry.example:8443'],
  ['https://entry.example:443/form', 'entry.example'],
  ['ask at the desk', 'ask at the desk'],
])('shows "%s" as "%s"', (text, host) => {
  expect(urlHost(text)).toBe(host);
});
