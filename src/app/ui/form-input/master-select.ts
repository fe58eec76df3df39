import { booleanAttribute, ChangeDetectionStrategy, Component, computed, input, output, viewChild } from '@angular/core';
import { FormsModule } from '@angular/forms';
import { Spinner } from '../buttons/spinner';
import { bestMatchFirst } from '../select/best-match-first';
import { Select } from '../select/select';
import { SelectOption } from '../select/select-option';
import { SelectSearch } from '../select/select-search';

/** An option of a `shared-master-select`. */
export interface MasterSelectItem {
  _selectValue: unknown;
  /** Shown in the closed select. */
  _selectLabel: string;
  /** Shown in the list. */
  _selectDescription: string;
}

let count = 0;

/** A select for a list of strings or objects, either alone or at one side of a `shared-master-input`. */
@Component({
  selector: 'shared-master-select',
  imports: [FormsModule, Select, SelectOption, SelectSearch, Spinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'relative block',
    '[class]': 'type() === "standalone" ? "grow" : "kit-edge-select"',
    '[class.border-r]': 'type() === "leading" && !inline()',
    '[class.border-l]': 'type() === "trailing" && !inline()',
    '[style.width]': 'width()',
  },
  template: `
    <shared-select
      #select="sharedSelect"
      [aria-label]="ariaLabel()"
      [buttonId]="focusId()"
      [inline]="type() !== 'standalone'"
      [overlayAlign]="type() === 'trailing' ? 'end' : 'start'"
      [placeholder]="items() ? placeholder() : ''"
      [disabled]="disabled() || !items()"
      [ngModel]="selected()"
      [ngModelOptions]="{ standalone: true }"
      (ngModelChange)="selectedChange.emit($event)"
      (focusout)="select.isOpen() || focusLost.emit()"
    >
      @if (searchable()) {
        <shared-select-search sharedSelectHeader />
      }
      <span sharedSelectDisplay>{{ chosenText() }}</span>
      @for (option of sorted(); track $index) {
        <shared-option [value]="option.value" [label]="option.searchText">{{ option.text }}</shared-option>
      }
    </shared-select>
    @if (!items()) {
      <shared-spinner class="absolute inset-y-0 right-11 my-auto" color="medium" size="16" />
    }
  `,
})
export class MasterSelect<T extends string | MasterSelectItem = string | MasterSelectItem> {
  /** The options. Shows a spinner until they are there. */
  readonly items = input<readonly T[] | null>();
  readonly selected = input<unknown>();
  /** Whether the value is the whole object, not just its `_selectValue`. */
  readonly fullObjectValue = input(false, { transform: booleanAttribute });
  readonly type = input<'standalone' | 'leading' | 'trailing'>('standalone');
  /** At the side of a text box: leaves out the line between the two. */
  readonly inline = input(false, { transform: booleanAttribute });
  /** At the side of a text box: the width, in pixels or as a CSS length. */
  readonly size = input<number | string>(62);
  readonly placeholder = input('Select');
  readonly ariaLabel = input<string | null>(null, { alias: 'aria-label' });
  readonly focusId = input(`master-select-${count++}`);
  readonly searchable = input(false, { transform: booleanAttribute });
  readonly disabled = input(false, { transform: booleanAttribute });

  readonly selectedChange = output<unknown>();
  readonly focusLost = output();

  private readonly select = viewChild.required(Select);

  protected readonly width = computed(() => {
    const size = this.size();
    return this.type() === 'standalone' ? null : typeof size === 'number' ? `${size}px` : size;
  });
  protected readonly options = computed(() =>
    (this.items() ?? []).map((item) => {
      if (typeof item === 'string') return { value: item, text: item, chosenText: item, searchText: item };
      const { _selectValue, _selectLabel, _selectDescription } = item;
      const value = this.fullObjectValue() ? item : _selectValue;
      return { value, text: _selectDescription, chosenText: _selectLabel, searchText: `${_selectDescription} ${_selectLabel}` };
    }),
  );
  protected readonly sorted = computed(() =>
    bestMatchFirst(this.options(), this.select().searchTerm(), ({ chosenText, text }) => ({ code: chosenText, name: text })),
  );
  protected readonly chosenText = computed(() => this.options().find(({ value }) => value === this.selected())?.chosenText);
}
