import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { textWithPrices } from '../../../testing/shown-text';
import { Counter } from '../../ui/counter/counter';
import type { AddedHere } from './total-bar';
import { TotalBar } from './total-bar';

it.each<[string, { dollars: number; points?: number; added?: AddedHere; isUnpaid?: boolean }, string]>([
  ['a change that costs money', { dollars: 48 }, 'Change so far · 2 Guests +$48 Taxes and fees included'],
  ['cents, if there are any', { dollars: 1248.5 }, 'Change so far · 2 Guests +$1,248.50 Taxes and fees included'],
  ['a free change', { dollars: 0 }, 'Change so far · 2 Guests $0 Taxes and fees included'],
  ['money that comes back', { dollars: -12 }, 'Change so far · 2 Guests $12 Credit Taxes and fees included'],
  ['points that come back', { dollars: 0, points: -1100 }, 'Change so far · 2 Guests 1,100 pts Credit Taxes and fees included'],
  ['points that come back for money', { dollars: 6, points: -1100 }, 'Change so far · 2 Guests -1,100 pts +$6 Taxes and fees included'],
  [
    'a part of the price of a removed extra',
    { dollars: 36, added: { label: 'Extras Difference', dollars: -12.34, creditWord: 'Partial Credit' } },
    'Change so far · 2 Guests +$36 Extras Difference $12.34 Partial Credit',
  ],
  [
    'what a change takes off the price of a trip that isn’t paid yet, which gives nothing back',
    { dollars: -19.5, added: { label: 'Bag Difference', dollars: -40 }, isUnpaid: true },
    'Change so far · 2 Guests -$19.50 Bag Difference −$40',
  ],
])('shows %s', async (_, { dollars, points = 0, added = null, isUnpaid = false }, expected) => {
  const fixture = TestBed.createComponent(TotalBar, {
    bindings: [
      inputBinding('isChange', () => true),
      inputBinding('guests', () => '2 Guests'),
      inputBinding('dollars', () => dollars),
      inputBinding('points', () => points),
      inputBinding('added', () => added),
      inputBinding('isUnpaid', () => isUnpaid),
    ],
  });
  await fixture.whenStable();
  expect(textWithPrices(fixture.nativeElement as HTMLElement)).toBe(expected);
});

it('shows the current amount and count in Safari, which puts a new text in place of each one that it translates', async () => {
  const [added, count] = [signal({ label: 'Bags', dollars: 0 }), signal(0)];
  const bar = TestBed.createComponent(TotalBar, { bindings: [inputBinding('added', added)] });
  const counter = TestBed.createComponent(Counter, { bindings: [inputBinding('count', count)] });
  const shown = async () => {
    await Promise.all([bar, counter].map((each) => each.whenStable()));
    return [bar, counter].map(({ nativeElement }) => textWithPrices(nativeElement as HTMLElement));
  };
  expect(await shown()).toEqual(['Trip Total $0.00 Bags $0', '0']);
  for (const { nativeElement } of [bar, counter]) {
    const texts = document.createTreeWalker(nativeElement as Node, NodeFilter.SHOW_TEXT);
    const translated: Text[] = [];
    while (texts.nextNode()) translated.push(texts.currentNode as Text);
    for (const text of translated) if (!text.parentElement?.closest('[translate=no]')) text.replaceWith(text.data.toUpperCase());
  }
  added.set({ label: 'Bags', dollars: 40 });
  count.set(1);
  expect(await shown()).toEqual(['TRIP TOTAL $0.00 BAGS +$40', '1']);
});
