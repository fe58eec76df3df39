import { afterRenderEffect, ChangeDetectionStrategy, Component, computed, inject, signal, viewChildren } from '@angular/core';
import { SELECT_HOST } from './select-host';
import { SelectOption } from './select-option';

/** Repeats a select's pinned options above the full list. */
@Component({
  selector: 'shared-pinned-options',
  imports: [SelectOption],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'contents' },
  template: `
    @for (option of pinned(); track option) {
      <shared-option [value]="option.value()" [label]="option.searchText()" />
    }
    @if (hasVisible()) {
      <div class="my-1 border-t border-line" role="presentation"></div>
    }
  `,
})
export class PinnedOptions {
  private readonly select = inject(SELECT_HOST);

  private readonly drawn = viewChildren(SelectOption);
  /** The copies, available once they have their values. */
  readonly clones = signal<readonly SelectOption[]>([]);
  protected readonly pinned = computed(() => this.select.options().filter((option) => option.pinned()));
  protected readonly hasVisible = computed(() => this.clones().some((clone) => !clone.isHidden()));

  constructor() {
    // The option's content can only be in one place, so its nodes are cloned. They are never inserted as HTML.
    afterRenderEffect(() => {
      this.pinned().forEach((option, i) => {
        option.searchText();
        this.drawn()[i]?.content.replaceChildren(...[...option.content.childNodes].map((node) => node.cloneNode(true)));
      });
      this.clones.set(this.drawn());
    });
  }
}
