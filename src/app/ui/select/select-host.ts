import type { Signal } from '@angular/core';
import { InjectionToken } from '@angular/core';
import type { SelectOption } from './select-option';

/** What a select provides for the options, the search box and the pinned options inside it. */
export interface SelectHost {
  readonly options: Signal<readonly SelectOption[]>;
  readonly activeOption: Signal<SelectOption | undefined>;
  readonly searchTerm: Signal<string>;
  readonly panelId: string;
  readonly activeDescendantId: Signal<string | null>;
  isOptionSelected(value: unknown): boolean;
  onOptionClicked(value: unknown): void;
  onOptionMouseEnter(option: SelectOption): void;
  onSearchInput(term: string): void;
}

export const SELECT_HOST = new InjectionToken<SelectHost>('SELECT_HOST');
