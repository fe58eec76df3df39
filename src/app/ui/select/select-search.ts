import type { ElementRef } from '@angular/core';
import { ChangeDetectionStrategy, Component, inject, input, viewChild } from '@angular/core';
import { SELECT_HOST } from './select-host';

/** The search box at the top of a select's list. It has the focus while the list is open. */
@Component({
  selector: 'shared-select-search',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block p-2' },
  template: `
    <input
      #box
      class="kit-field kit-control kit-framed"
      type="text"
      role="combobox"
      autocomplete="off"
      aria-autocomplete="list"
      aria-expanded="true"
      [placeholder]="placeholder()"
      [value]="select.searchTerm()"
      [attr.aria-label]="placeholder()"
      [attr.aria-controls]="select.panelId"
      [attr.aria-activedescendant]="select.activeDescendantId()"
      (input)="select.onSearchInput(box.value)"
    />
  `,
})
export class SelectSearch {
  readonly placeholder = input('Search...');

  protected readonly select = inject(SELECT_HOST);
  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');

  focus() {
    this.box().nativeElement.focus();
  }
}
