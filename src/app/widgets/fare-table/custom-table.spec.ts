/*
 * Tests the fare table and its seat tooltip through what they render. The `show` helper builds a
 * table with a single row and one column for each given cell, waits until it is stable and returns
 * its root and body cells. The tests then check how a cell's value is displayed, where the link to
 * the fare rules leads and what the tooltip says about a seat.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { BundleCode } from '../../core/model/booking/booking-codes';
import { BrowserService } from '../../platform/browser/browser-service';
import { CustomTable } from './custom-table';
import type { CustomTableCell, CustomTableColumn, CustomTableRow } from './custom-table-data';
import { SeatClassTooltip } from './seat-class-tooltip';

/**
 * Carries the test's cell inside the column, where the row's `cell` function finds it again.
 */
interface FareColumn extends CustomTableColumn {
  bags: CustomTableCell;
}

const openPage = vi.fn<BrowserService['openPage']>(() => Promise.resolve(true));

async function show(cells: CustomTableCell[], row: Partial<CustomTableRow<FareColumn>> = {}) {
  // The spy is shared by all tests here, so earlier calls would spoil a count of exactly one.
  openPage.mockClear();
  TestBed.configureTestingModule({ providers: [{ provide: BrowserService, useValue: { openPage } }] });
  // Two cells would give the columns 'Fare 0' and 'Fare 1'.
  const columns: FareColumn[] = cells.map((bags, index) => ({ header: { value: `Fare ${index}`, color: 'qira' }, bags }));
  // The given properties come last, so a test can add a subtitle or replace the defaults.
  const rows: CustomTableRow<FareColumn>[] = [{ title: 'Checked bag', cell: (column) => column.bags, ...row }];
  const fixture = TestBed.createComponent(CustomTable<FareColumn>, {
    bindings: [inputBinding('tableRows', () => rows), inputBinding('tableData', () => columns)],
  });
  await fixture.whenStable();
  const root = fixture.nativeElement as HTMLElement;
  return { root, cells: [...root.querySelectorAll<HTMLElement>('tbody td')] };
}

// Each case has a name, the cell, the words expected in it and, where one matters, an element that
// must be there.
it.each<[string, CustomTableCell, string, string | undefined]>([
  ['a tick', { value: true, color: 'qirest' }, 'Included', 'shared-check-mark-icon-v2'],
  ['a cross, whatever its colour', { value: false, color: 'qira' }, 'Not included', 'ui-x-outline'],
  ['a dollar sign', { value: '$' }, 'Available for purchase', 'shared-dollar-icon'],
  [
    'parts in their own colours',
    { isSplitColor: true, values: [{ value: '5X', color: 'no-flex' }, { value: 'points' }] },
    '5X points',
    undefined,
  ],
  ['a text without its scripts', { value: 'Zone <b>1</b><img src=x onerror=alert(1)>' }, 'Zone 1', 'b'],
])('shows %s', async (_, cell, words, element) => {
  // Angular warns on the console when it strips something from HTML, as it does in the last case,
  // so the warning is silenced.
  vi.spyOn(console, 'warn').mockReturnValue();
  const [shown] = (await show([cell])).cells;
  // Runs of white space are collapsed, so line breaks in the template don't affect the comparison.
  expect(shown!.textContent.replace(/\s+/g, ' ').trim()).toBe(words);
  if (element) expect(shown!.querySelector(element)).not.toBeNull();
  // Matters for the last case, whose picture has an `onerror` handler: the bold text stays, but
  // the handler must be gone.
  expect(shown!.querySelector('[onerror]')).toBeNull();
});

it('opens the fare rules inside the app', async () => {
  const { root } = await show([{ value: true }], {
    subtitle: 'Changes to',
    hyperlink: 'Reward Travel',
    subtitleContinued: ' are not permitted.',
  });
  const link = root.querySelector('a')!;
  // The three parts have to read as one sentence, including the space between the subtitle and the
  // link.
  expect(link.parentElement!.textContent.trim()).toBe('Changes to Reward Travel are not permitted.');
  link.click();
  // The exact address is taken from the link itself, so the test checks that both agree and that
  // tags are sent along, not which ones.
  expect(openPage).toHaveBeenCalledExactlyOnceWith(link.href, expect.objectContaining({ utmTags: expect.any(Array) as unknown }));
});

it('shows the seat of a bundle when its icon is focused', async () => {
  const { cells } = await show([{ value: 'First Class seat', hasTooltipIcon: true, tooltipInput: BundleCode.QIREST }]);
  cells[0]!.querySelector<HTMLElement>('[role=img]')!.dispatchEvent(new Event('focus'));
  // Searched for in the whole document and not in the cell, so it doesn't matter where the overlay
  // is attached.
  const lines = document.querySelectorAll('shared-tooltip-overlay li');
  expect([...lines].map(({ textContent }) => textContent.trim())).toEqual([
    '39" of Seat Pitch',
    'USB and USB-C Power Ports',
    'Complimentary Snacks and Drinks (Including Alcohol)',
    '2x2 Configuration',
    '120-V AC Power',
    'Generous Recline',
    'In-Seat Storage',
  ]);
});

// For QIRA, the other aircraft keeps the three lines but loses the picture. For NO there is
// nothing to describe, so both counts are zero.
it.each([
  [BundleCode.QIRA, false, 3, 1],
  [BundleCode.QIRA, true, 3, 0],
  [BundleCode.NO, false, 0, 0],
])('describes the seat of %s (other aircraft: %s) in %i lines and %i pictures', async (seatClass, hasNonVelmarFrame, lines, pictures) => {
  const fixture = TestBed.createComponent(SeatClassTooltip, {
    bindings: [inputBinding('seatClass', () => seatClass), inputBinding('hasNonVelmarFrame', () => hasNonVelmarFrame)],
  });
  await fixture.whenStable();
  const root = fixture.nativeElement as HTMLElement;
  expect([root.querySelectorAll('li').length, root.querySelectorAll('img').length]).toEqual([lines, pictures]);
});
