import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChildren,
  DestroyRef,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
  viewChild,
  viewChildren,
} from '@angular/core';
import { FormSelect } from '../select/form-select';
import { Skeleton } from '../skeleton/skeleton';
import { Tab } from './tab';

/** Below these window widths, a group takes its responsive form. */
const BREAKPOINTS = { sm: 576, md: 768, lg: 992, none: 0, auto: 0 };

let groups = 0;

/** A panel refers to its tab by id, so the id can't contain spaces. */
const suffixOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? `-${value}`.replace(/\s+/g, '-') : '');

/** The chosen tab's value, and its position counted from 0. */
export interface TabChoice {
  value: unknown;
  index: number;
}

/** The colours of the tab row in its simple form. */
export interface SimpleTabStyle {
  textColor: 'dark' | 'light' | 'primary';
  backgroundColor: 'transparent' | 'dark' | 'light';
}

/** A row of tabs above their panels. If the row doesn't fit, a select or a simpler row replaces it. All panels stay in the document. */
@Component({
  selector: 'shared-tab-group',
  imports: [FormSelect, NgTemplateOutlet, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'block',
    '(window:resize)': 'readWidth()',
    '(document:click)': 'closeMenuOutside($event)',
    // Also listens on the group itself, so that the menu closes before a dialog around it sees the key.
    '(keydown.escape)': 'closeMenuByKey($event)',
    '(document:keydown.escape)': 'closeMenuByKey($event)',
  },
  templateUrl: './tab-group.html',
  styleUrl: './tab-group.css',
})
export class TabGroup {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Selects the tab with this value, or the first one if no tab has it. The traveller's choice stays until this value changes. */
  readonly selectedTab = input<unknown>();
  readonly breakpoint = input<keyof typeof BREAKPOINTS>('sm');
  readonly customDropdown = input(false, { transform: booleanAttribute });
  readonly responsiveStyle = input<'dropdown' | 'simple'>('dropdown');
  /** Uses the responsive form at every width. */
  readonly collapse = input(false, { transform: booleanAttribute });
  readonly simpleStyleDetails = input<SimpleTabStyle>({ textColor: 'dark', backgroundColor: 'transparent' });
  readonly loading = input(false, { transform: booleanAttribute });
  readonly center = input(false, { transform: booleanAttribute });
  readonly bordered = input(false, { transform: booleanAttribute });

  readonly selectedTabChange = output<TabChoice>();

  private readonly children = contentChildren(Tab);
  private readonly row = viewChild<ElementRef<HTMLElement>>('row');
  private readonly buttons = viewChildren<ElementRef<HTMLElement>>('button');
  private readonly trigger = viewChild<ElementRef<HTMLElement>>('trigger');
  private readonly items = viewChildren<ElementRef<HTMLElement>>('item');

  private readonly id = `shared-tab-${groups++}`;
  protected readonly tabs = computed(() =>
    this.children().map((tab, index) => ({
      tab,
      label: tab.label(),
      value: tab.value() ?? tab.label(),
      template: tab.customLabel()?.template,
      id: `${this.id}-tab-${index}${suffixOf(tab.value())}`,
      panelId: `${this.id}-panel-${index}`,
    })),
  );

  protected readonly hasRow = computed(() => !this.loading() && this.tabs().length > 1);

  protected readonly selected = linkedSignal<unknown, number>({
    source: this.selectedTab,
    computation: (value, previous) => {
      const index = value ? untracked(this.tabs).findIndex((tab) => tab.value === value) : previous?.value;
      return Math.max(0, index ?? 0);
    },
  });
  /** The tab that the arrow keys have moved to, while the focus is in the row. */
  protected readonly focused = signal<number | undefined>(undefined);
  protected readonly isMenuOpen = signal(false);

  private readonly width = signal(innerWidth);
  private readonly overflows = signal(false);
  protected readonly isResponsive = computed(
    () =>
      this.collapse() ||
      this.overflows() ||
      this.width() < BREAKPOINTS[this.breakpoint()] ||
      (this.breakpoint() === 'none' && this.responsiveStyle() === 'simple'),
  );
  protected readonly isDropdown = computed(() => this.isResponsive() && this.responsiveStyle() === 'dropdown');
  protected readonly isSimple = computed(() => this.isResponsive() && this.responsiveStyle() === 'simple');

  constructor() {
    let needed = 0;
    const measure = () => {
      const row = this.row()?.nativeElement;
      if (this.breakpoint() !== 'auto' || !row) return;
      // The simple row is narrower than the full one, so this remembers the width of the full one.
      if (!this.isSimple()) needed = row.scrollWidth;
      this.overflows.set(needed > this.host.clientWidth);
    };
    // Measures before the first paint, so that nothing jumps.
    afterNextRender({ read: measure });
    const observer = new ResizeObserver(measure);
    observer.observe(this.host);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }

  protected select(value: unknown, index: number) {
    this.selected.set(index);
    this.focused.set(undefined);
    // If the row is wider than the screen, the pressed tab may be partly hidden.
    this.buttons()[index]?.nativeElement.scrollIntoView({ block: 'nearest', inline: 'nearest' });
    this.selectedTabChange.emit({ value, index });
  }

  protected moveFocus(event: KeyboardEvent) {
    const from = this.focused() ?? this.selected();
    const count = this.tabs().length;
    const to = { ArrowRight: (from + 1) % count, ArrowLeft: (from - 1 + count) % count, Home: 0, End: count - 1 }[event.key];
    if (to === undefined) return;
    event.preventDefault();
    this.focused.set(to);
    this.buttons()[to]?.nativeElement.focus();
  }

  protected forgetFocus({ relatedTarget }: FocusEvent) {
    if (!this.row()?.nativeElement.contains(relatedTarget as Node | null)) this.focused.set(undefined);
  }

  protected toggleMenu() {
    this.isMenuOpen.update((isOpen) => !isOpen);
  }

  /** The arrow keys move through the open menu in a circle, starting from its button. */
  protected moveInMenu(event: KeyboardEvent) {
    const items = this.items().map(({ nativeElement }) => nativeElement);
    const from = items.indexOf(event.target as HTMLElement);
    const to = { ArrowDown: items[from + 1] ?? items[0], ArrowUp: items.at(Math.max(from, 0) - 1), Home: items[0], End: items.at(-1) }[
      event.key
    ];
    if (!to) return;
    event.preventDefault();
    to.focus();
  }

  protected selectFromMenu(value: unknown, index: number) {
    this.select(value, index);
    this.trigger()?.nativeElement.focus();
  }

  protected closeMenuOutside({ target }: Event) {
    if (!this.trigger()?.nativeElement.contains(target as Node)) this.isMenuOpen.set(false);
  }

  protected closeMenuByKey(event: Event) {
    if (!this.isMenuOpen()) return;
    event.preventDefault();
    this.isMenuOpen.set(false);
  }

  protected readWidth() {
    this.width.set(innerWidth);
  }
}
