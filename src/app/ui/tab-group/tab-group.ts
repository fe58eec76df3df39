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

/** Below these widths a group takes its responsive form. */
const BREAKPOINTS = { sm: 576, md: 768, lg: 992, none: 0, auto: 0 };

let groups = 0;

/** A panel refers to the id of its tab, so that may hold no blanks. */
const suffixOf = (value: unknown) => (typeof value === 'string' || typeof value === 'number' ? `-${value}`.replace(/\s+/g, '-') : '');

/** The tab that was chosen, and its place from 0. */
export interface TabChoice {
  value: unknown;
  index: number;
}

/** The colours of the tab row in its simple form. */
export interface SimpleTabStyle {
  textColor: 'dark' | 'light' | 'primary';
  backgroundColor: 'transparent' | 'dark' | 'light';
}

/** A row of tabs above their panels; where the row doesn't fit, a select or a plainer row. Every panel stays built. */
@Component({
  selector: 'shared-tab-group',
  imports: [FormSelect, NgTemplateOutlet, Skeleton],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'block',
    '(window:resize)': 'readWidth()',
    '(document:click)': 'closeMenuOutside($event)',
    // In the group too, before a dialog around it hears the key.
    '(keydown.escape)': 'closeMenuByKey($event)',
    '(document:keydown.escape)': 'closeMenuByKey($event)',
  },
  templateUrl: './tab-group.html',
  styleUrl: './tab-group.css',
})
export class TabGroup {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  /** Selects the tab with this value, or the first one. A value that stays the same doesn't take back the traveller's choice. */
  readonly selectedTab = input<unknown>();
  readonly breakpoint = input<keyof typeof BREAKPOINTS>('sm');
  readonly customDropdown = input(false, { transform: booleanAttribute });
  readonly responsiveStyle = input<'dropdown' | 'simple'>('dropdown');
  /** Takes the responsive form at every width. */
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
  /** Where the arrow keys have moved the focus, while it is in the row. */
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
      // The simple row is narrower than the one that it stands for, so the full row's width is remembered.
      if (!this.isSimple()) needed = row.scrollWidth;
      this.overflows.set(needed > this.host.clientWidth);
    };
    // Before the first paint already, so that nothing jumps.
    afterNextRender({ read: measure });
    const observer = new ResizeObserver(measure);
    observer.observe(this.host);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }

  protected select(value: unknown, index: number) {
    this.selected.set(index);
    this.focused.set(undefined);
    // In a row that is longer than the screen, a tab may have been pressed at its edge.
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

  /** The arrows go round the open menu, from its button on. */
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
