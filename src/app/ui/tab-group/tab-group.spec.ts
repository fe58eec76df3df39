import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Tab } from './tab';
import type { TabChoice } from './tab-group';
import { TabGroup } from './tab-group';
import { TabLabel } from './tab-label';

@Component({
  imports: [Tab, TabGroup, TabLabel],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <shared-tab-group
      [selectedTab]="wanted()"
      [breakpoint]="breakpoint()"
      [collapse]="isCollapsed()"
      [customDropdown]="hasOwnMenu()"
      [responsiveStyle]="style()"
      (selectedTabChange)="choices.push($event)"
    >
      @for (name of names(); track name) {
        <shared-tab [value]="name">
          <b *sharedTabLabel>{{ name }}</b>
          <input [attr.aria-label]="name" />
        </shared-tab>
      }
    </shared-tab-group>
  `,
})
class TripPage {
  readonly names = signal(['flights', 'hotel', 'car', 'extras']);
  readonly wanted = signal<string | undefined>(undefined);
  readonly breakpoint = signal<'sm' | 'none' | 'auto'>('none');
  readonly isCollapsed = signal(false);
  readonly hasOwnMenu = signal(false);
  readonly style = signal<'dropdown' | 'simple'>('dropdown');
  readonly choices: TabChoice[] = [];
}

async function openPage(change?: (page: TripPage) => void) {
  const fixture = TestBed.createComponent(TripPage);
  const page = fixture.componentInstance;
  change?.(page);
  await fixture.whenStable();
  const root = document.body.appendChild(fixture.nativeElement as HTMLElement);
  const all = <T extends HTMLElement>(selector: string) => [...root.querySelectorAll<T>(selector)];
  const tabs = () => all<HTMLButtonElement>('[role=tab]');
  const shown = () => all('[role=tabpanel]:not([hidden]) input').map((field) => field.getAttribute('aria-label'));
  return { page, fixture, all, tabs, shown };
}

it('works with the keyboard alone: arrow keys move the focus, a press selects, and leaving the row resets the focus', async () => {
  const { page, fixture, tabs, shown } = await openPage(({ wanted }) => wanted.set('car'));
  const press = async (...keys: string[]) => {
    keys.forEach((key) => document.activeElement?.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, cancelable: true })));
    await fixture.whenStable();
  };
  const reachable = () => tabs().flatMap((tab) => (tab.tabIndex === 0 ? tab.textContent.trim() : []));
  expect(reachable()).toEqual(['car']);
  tabs()[2]!.focus();
  await press('ArrowRight', 'ArrowRight');
  expect(document.activeElement).toBe(tabs()[0]);
  expect(shown()).toEqual(['car']);

  tabs()[0]!.click();
  await press('End');
  expect(reachable()).toEqual(['extras']);
  expect(shown()).toEqual(['flights']);
  tabs()[3]!.blur();
  await fixture.whenStable();
  expect(reachable()).toEqual(['flights']);
  expect(page.choices).toEqual([{ value: 'flights', index: 0 }]);
});

it('selects the tab that the page sets, and keeps the text typed in the others', async () => {
  const { page, fixture, all, tabs, shown } = await openPage();
  all<HTMLInputElement>('input')[0]!.value = 'seat 4A';
  page.wanted.set('hotel');
  await fixture.whenStable();
  expect(shown()).toEqual(['hotel']);
  tabs()[2]!.click();
  page.wanted.set('');
  await fixture.whenStable();
  expect(shown()).toEqual(['car']);
  page.wanted.set('cruise');
  await fixture.whenStable();
  expect(shown()).toEqual(['flights']);
  expect(all<HTMLInputElement>('input')[0]!.value).toBe('seat 4A');
});

it('offers a native select if the row is collapsed', async () => {
  const { page, fixture, all, shown } = await openPage(({ isCollapsed }) => isCollapsed.set(true));
  const [select] = all<HTMLSelectElement>('select');
  select!.selectedIndex = 1;
  select!.dispatchEvent(new Event('change'));
  await fixture.whenStable();
  expect(shown()).toEqual(['hotel']);
  expect(page.choices).toEqual([{ value: 'hotel', index: 1 }]);
});

it('opens its own menu, and closes it after a choice, a press elsewhere or Escape', async () => {
  const { fixture, all, shown } = await openPage(({ isCollapsed, hasOwnMenu }) => {
    isCollapsed.set(true);
    hasOwnMenu.set(true);
  });
  const [trigger] = all('#menu-dropdown');
  const open = async () => {
    trigger!.click();
    await fixture.whenStable();
    expect(all('[role=menuitem]')).toHaveLength(4);
  };
  const leaveBy = [
    () => all('[role=menuitem]')[3]!.click(),
    () => document.body.click(),
    () => trigger!.dispatchEvent(new KeyboardEvent('keydown', { key: 'Escape', bubbles: true })),
    () => trigger!.click(),
  ];
  for (const leave of leaveBy) {
    await open();
    leave();
    await fixture.whenStable();
    expect(all('[role=menuitem]')).toHaveLength(0);
  }
  expect(shown()).toEqual(['extras']);

  await open();
  trigger!.focus();
  for (const key of ['ArrowUp', 'ArrowDown', 'ArrowDown'])
    document.activeElement!.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true }));
  (document.activeElement as HTMLElement).click();
  await fixture.whenStable();
  expect(shown()).toEqual(['hotel']);
  expect(document.activeElement).toBe(trigger);
});

it.each(['dropdown', 'simple'] as const)("doesn't switch back and forth between the full and the %s form", async (style) => {
  let resized = () => {};
  vi.stubGlobal(
    'ResizeObserver',
    class {
      constructor(callback: () => void) {
        resized = callback;
      }
      observe() {}
      disconnect() {}
    },
  );
  const { fixture, all } = await openPage((page) => {
    page.breakpoint.set('auto');
    page.style.set(style);
  });
  const row = all('[role=tablist]')[0]!;
  const group = all('shared-tab-group')[0]!;
  Object.defineProperty(row, 'scrollWidth', { get: () => (row.classList.contains('simple') ? 300 : 600) });
  const isResponsiveAt = async (width: number) => {
    Object.defineProperty(group, 'clientWidth', { value: width, configurable: true });
    resized();
    await fixture.whenStable();
    return row.matches('.simple, .replaced');
  };
  expect(await isResponsiveAt(700)).toBe(false);
  expect(await isResponsiveAt(400)).toBe(true);
  expect(await isResponsiveAt(401)).toBe(true);
  expect(await isResponsiveAt(650)).toBe(false);
});

it('shows no row for a single tab', async () => {
  const { tabs, shown } = await openPage(({ names }) => names.set(['flights']));
  expect(tabs()).toHaveLength(0);
  expect(shown()).toEqual(['flights']);
});
