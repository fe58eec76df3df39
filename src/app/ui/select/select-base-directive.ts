import { ApplicationRef, computed, contentChildren, Directive, inject, input, signal } from '@angular/core';
import type { ControlValueAccessor } from '@angular/forms';
import type { SelectHost } from './select-host';
import { SelectOption } from './select-option';

/** The logic of a select, without its looks: the value, the highlighted option and the keys that move the highlight. */
@Directive()
export abstract class SelectBaseDirective implements ControlValueAccessor, SelectHost {
  private readonly app = inject(ApplicationRef);

  /** Whether two values mean the same option. */
  readonly compareWith = input<(one: unknown, other: unknown) => boolean>((one, other) => one === other);

  readonly options = contentChildren(SelectOption);
  /** Copies of the pinned options. They come first for the arrow keys and the search. */
  protected abstract readonly pinnedClones: () => readonly SelectOption[];

  readonly value = signal<unknown>(null);
  readonly isOpen = signal(false);
  readonly isDisabled = signal(false);
  readonly searchTerm = signal('');
  private readonly highlighted = signal<SelectOption | undefined>(undefined);

  protected readonly allOptions = computed(() => [...this.pinnedClones(), ...this.options()]);
  protected readonly visibleOptions = computed(() => this.allOptions().filter((option) => !option.isHidden()));
  private readonly navigableOptions = computed(() => this.visibleOptions().filter((option) => !option.disabled()));
  /** The highlighted option. When the list opens, this is the chosen option. In a search, or without a choice, it is the first one. */
  readonly activeOption = computed(() => {
    const options = this.navigableOptions();
    if (!this.isOpen()) return undefined;
    const chosen = this.searchTerm() ? undefined : options.find((option) => option.isSelected());
    return options.find((option) => option === this.highlighted()) ?? chosen ?? options[0];
  });
  readonly activeDescendantId = computed(() => this.activeOption()?.id ?? null);

  protected readonly hasSelection = computed(() => ![null, undefined, ''].includes(this.value() as string));
  protected readonly displayText = computed(() =>
    this.hasSelection()
      ? (this.options()
          .find((option) => option.isSelected())
          ?.displayText() ?? '')
      : '',
  );

  private reportChange: (value: unknown) => void = () => {};
  protected reportTouch: () => void = () => {};

  abstract readonly panelId: string;
  abstract open(): void;
  abstract close(options?: { skipFocus?: boolean }): void;

  writeValue(value: unknown) {
    this.value.set(value);
  }

  registerOnChange(report: (value: unknown) => void) {
    this.reportChange = report;
  }

  registerOnTouched(report: () => void) {
    this.reportTouch = report;
  }

  setDisabledState(isDisabled: boolean) {
    this.isDisabled.set(isDisabled);
  }

  selectValue(value: unknown) {
    this.value.set(value);
    this.reportChange(value);
  }

  activateOption(option: SelectOption | undefined) {
    this.highlighted.set(option);
  }

  isOptionSelected(value: unknown) {
    return this.compareWith()(value, this.value());
  }

  onOptionClicked(value: unknown) {
    this.selectValue(value);
    this.close();
  }

  onOptionMouseEnter(option: SelectOption) {
    this.activateOption(option);
  }

  onSearchInput(term: string) {
    this.searchTerm.set(term);
    this.activateOption(undefined);
    // The page filters and sorts the options when it is drawn. Draws it now, because Enter may come before the next frame.
    this.app.tick();
  }

  /** Handles the keys of an open list, whether they are pressed on the trigger or inside the panel. */
  protected handleArrowKeys(event: KeyboardEvent) {
    const options = this.navigableOptions();
    const active = this.activeOption();
    const position = active ? options.indexOf(active) : -1;
    switch (event.key) {
      case 'ArrowDown':
        return this.moveTo(options[position + 1] ?? options[0], event);
      case 'ArrowUp':
        return this.moveTo(options[position - 1] ?? options.at(-1), event);
      case 'Home':
        return this.moveTo(options[0], event);
      case 'End':
        return this.moveTo(options.at(-1), event);
      case ' ':
      case 'Enter':
        // In the search box, a space is part of the search term.
        if (event.key === ' ' && event.target instanceof HTMLInputElement) return;
        event.preventDefault();
        if (active) this.onOptionClicked(active.value());
        return;
      case 'Escape':
        event.preventDefault();
        return this.close();
      case 'Tab':
        // Closing the list moves the focus to the trigger, so Tab continues from there.
        if (active) this.selectValue(active.value());
        return this.close();
    }
  }

  /** The first option that begins with the typed text. */
  protected findByBeginning(text: string) {
    return this.navigableOptions().find((option) => option.searchText().toLowerCase().startsWith(text));
  }

  protected moveTo(option: SelectOption | undefined, event?: Event) {
    if (!option) return;
    event?.preventDefault();
    this.activateOption(option);
    option.element.scrollIntoView({ block: 'nearest' });
  }
}
