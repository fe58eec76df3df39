import type { AfterContentChecked } from '@angular/core';
import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { hasMoved } from './has-moved';
import { SELECT_HOST } from './select-host';

let count = 0;

/** An option of a select. The closed select shows only its first element; further elements are notes below it. */
@Component({
  selector: 'shared-option',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'kit-option',
    role: 'option',
    '[id]': 'id',
    '[hidden]': 'isHidden()',
    '[class.kit-option-active]': 'isActive()',
    '[attr.aria-selected]': 'isSelected()',
    '[attr.aria-disabled]': 'disabled() || null',
    // Keeps the focus on the trigger or in the search box.
    '(mousedown)': '$event.preventDefault()',
    '(click)': 'disabled() || select.onOptionClicked(value())',
    '(mousemove)': 'highlight($event)',
  },
  template: `<span #content class="kit-option-content"><ng-content /></span>`,
})
export class SelectOption implements AfterContentChecked {
  /** Not `required`, because an open list reads the value of a new option before it is bound. */
  readonly value = input<unknown>();
  /** Replaces the content's own text in the search and in the closed select. */
  readonly label = input<string>();
  /** Whether the option matches the search term, if the page can tell that better than the text. */
  readonly matches = input<boolean>();
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Shows the option at the top of the list as well. */
  readonly pinned = input(false, { transform: booleanAttribute });

  protected readonly select = inject(SELECT_HOST);
  readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly contentRef = viewChild.required<ElementRef<HTMLElement>>('content');
  private readonly text = signal('');
  private readonly firstText = signal('');

  readonly id = `shared-option-${count++}`;
  readonly searchText = computed(() => this.label() ?? this.text());
  readonly displayText = computed(() => this.label() ?? this.firstText());
  readonly isSelected = computed(() => this.select.isOptionSelected(this.value()));
  protected readonly isActive = computed(() => this.select.activeOption() === this);
  /** During a search, a pinned option appears only once, as the copy at the top. */
  readonly isHidden = computed(() => {
    // Phones add a space after the words that they suggest.
    const term = this.select.searchTerm().trim().toLowerCase();
    const matches = this.matches() ?? this.searchText().toLowerCase().includes(term);
    return !!term && (this.disabled() || this.pinned() || !matches);
  });

  get content() {
    return this.contentRef().nativeElement;
  }

  protected highlight(event: MouseEvent) {
    if (!this.disabled() && hasMoved(event)) this.select.onOptionMouseEnter(this);
  }

  ngAfterContentChecked() {
    const read = (element: Element) => element.textContent.trim();
    this.text.set(read(this.content));
    this.firstText.set(read(this.content.querySelector('[data-first-line]') ?? this.content.firstElementChild ?? this.content));
  }
}
