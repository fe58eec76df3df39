/*
 * Offers address suggestions under a street field while the traveller types. Input passes through
 * a pause, then joins changes of the country in one search method, which skips repeats and feeds a
 * stream that keeps only the latest request. The answers land in signals, and whether the list
 * shows is computed from these together with the focus. Choosing a suggestion writes its street
 * into the control that the parent owns, and emits the whole suggestion so that the parent can use
 * the rest.
 */
import type { ElementRef } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed, toObservable, toSignal } from '@angular/core/rxjs-interop';
import type { FormControl } from '@angular/forms';
import { ReactiveFormsModule } from '@angular/forms';
import { debounceTime, filter, map, merge, of, skip, Subject, switchMap } from 'rxjs';
import { Spinner } from '../../ui/buttons/spinner';
import { FieldLabel } from '../../ui/form-field/field-label';
import { FormField } from '../../ui/form-field/form-field';
import { FormFieldHint } from '../../ui/form-field/form-field-hint';
import { FormFieldSuffix } from '../../ui/form-field/form-field-suffix';
import { TextInput } from '../../ui/form-field/text-input';
import { MagnifyingGlassIcon } from '../../ui/icons/magnifying-glass-icon';
import { XMarkIcon } from '../../ui/icons/x-mark-icon';
import { closeOnBack } from '../../ui/modal/close-on-back';
import type { AddressSuggestion } from './address-search-service';
import { AddressSearchService } from './address-search-service';

/** Shorter texts would match the whole town. */
const SHORTEST_QUERY = 3;
const TYPING_PAUSE = 300;
/** Keeps the list open for a moment, because a tap on a suggestion blurs the field before it registers. */
const LEAVING_PAUSE = 150;

interface Search {
  query: string;
  countryCode: string;
}

/** The street address, with suggestions while it is typed. */
@Component({
  selector: 'app-address-search-field',
  imports: [FieldLabel, FormField, FormFieldHint, FormFieldSuffix, MagnifyingGlassIcon, ReactiveFormsModule, Spinner, TextInput, XMarkIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'relative block' },
  templateUrl: './address-search-field.html',
})
export class AddressSearchField {
  private readonly addresses = inject(AddressSearchService);

  readonly control = input.required<FormControl<string>>();
  readonly countryCode = input.required<string>();

  readonly chosen = output<AddressSuggestion>();
  /** The traveller has deleted all of the text. */
  readonly erased = output();
  /** The traveller has pressed the cross. */
  readonly cleared = output();

  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');

  /**
   * A control's value is no signal. This turns its changes into one, and switchMap moves over to
   * the new control if the parent swaps it.
   */
  private readonly changes = toSignal(toObservable(this.control).pipe(switchMap((control) => control.valueChanges)));
  protected readonly addressOneValue = computed(() => {
    // Read only for the dependency: without it the computed text would stay at its first value.
    this.changes();
    return this.control().value.trim();
  });
  protected readonly searching = signal(false);
  protected readonly addressSuggestions = signal<readonly AddressSuggestion[]>([]);
  /**
   * The row picked with the arrow keys, or -1 for none.
   */
  protected readonly activeOptionIndex = signal(-1);
  private readonly isAddressOneFocused = signal(false);
  /**
   * What was last asked for, to recognise repeats. Null means that the next search runs in any
   * case.
   */
  private readonly lastSearch = signal<Search | null>(null);

  /**
   * The length is that of the last search and not of the current text, so an answer stays visible
   * during the typing pause. After "cor" is cut to "co", it goes when the pause is over.
   */
  private readonly hasAnswer = computed(
    () => !!this.addressOneValue() && !this.searching() && (this.lastSearch()?.query.length ?? 0) >= SHORTEST_QUERY,
  );
  private readonly isOpen = computed(() => this.isAddressOneFocused() && this.hasAnswer());
  protected readonly showsSuggestions = computed(() => this.isOpen() && this.addressSuggestions().length > 0);
  protected readonly showsNoMatches = computed(() => this.isOpen() && !this.addressSuggestions().length);
  protected readonly noMatches = 'No matches — your entry will be saved as typed';
  protected readonly activeId = computed(() =>
    this.showsSuggestions() && this.activeOptionIndex() >= 0 ? `address-suggestion-${this.activeOptionIndex()}` : null,
  );

  private readonly typed = new Subject<void>();
  /**
   * Null stands for a cleared field: it drops a running request and empties the list.
   */
  private readonly searches = new Subject<Search | null>();
  private leaving?: ReturnType<typeof setTimeout>;

  constructor() {
    // Subscribed twice below, once to reopen the list and once to search. Typing the same text
    // again must reopen a closed list although the search is skipped as a repeat.
    const typed$ = this.typed.pipe(
      map(() => this.control().value),
      debounceTime(TYPING_PAUSE),
      // The traveller may have chosen a suggestion in the meantime.
      filter((text) => text === this.control().value),
    );
    // toObservable also emits the initial country. Without the skip, a field that is already
    // filled would search as soon as it appears.
    const country$ = toObservable(this.countryCode).pipe(skip(1));
    // Opens a closed list again for the new text, unless the traveller has moved on to the next field.
    typed$.pipe(takeUntilDestroyed()).subscribe(() => this.isAddressOneFocused.set(document.activeElement === this.box().nativeElement));
    merge(typed$, country$)
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.search({ query: this.control().value.trim(), countryCode: this.countryCode() }));
    // switchMap drops the answer to an earlier text once a newer search begins. Short texts go
    // through the stream as well, because their empty result removes the old suggestions.
    this.searches
      .pipe(
        switchMap((search) =>
          search && search.query.length >= SHORTEST_QUERY ? this.addresses.search(search.query, search.countryCode) : of([]),
        ),
        takeUntilDestroyed(),
      )
      .subscribe((found) => {
        this.searching.set(false);
        this.addressSuggestions.set(found);
      });
    closeOnBack(this.isOpen, () => this.close());
  }

  /**
   * Reports an empty field at once, without the typing pause. Text of nothing but spaces counts as
   * empty.
   */
  protected onInput() {
    if (!this.control().value.trim()) this.erased.emit();
    this.typed.next();
  }

  protected onAddressOneFocus() {
    // If the focus returns within the 150 ms, the close that is still pending would shut the list
    // under the traveller.
    clearTimeout(this.leaving);
    this.isAddressOneFocused.set(true);
  }

  protected onAddressOneBlur() {
    this.leaving = setTimeout(() => this.close(), LEAVING_PAUSE);
  }

  protected onAddressKeydown(event: KeyboardEvent) {
    if (this.handleKey(event.key)) event.preventDefault();
  }

  protected selectAddressSuggestion(suggestion: AddressSuggestion) {
    // Setting the value from code fires no input event, so the chosen street doesn't start a new
    // search.
    this.control().setValue(suggestion.addressOne);
    this.close();
    this.chosen.emit(suggestion);
  }

  protected clearAddress() {
    this.control().setValue('');
    // Has to be forgotten, or typing the same text again would be skipped and leave the list
    // empty.
    this.lastSearch.set(null);
    this.searches.next(null);
    this.close();
    this.cleared.emit();
    // Waits until the current click has been handled, then puts the traveller back in the field to
    // type again.
    setTimeout(() => this.box().nativeElement.focus());
  }

  /** The second line of a suggestion. */
  protected secondaryLine({ name, addressOne, city, postalCode, country }: AddressSuggestion) {
    // The street appears here only if the place has a different name. "Coral" at "Coral Street"
    // gives "Coral Street, Cancun, 77500 · Mexico". Empty parts are removed first, so no stray
    // separators remain.
    const place = [name && name !== addressOne ? addressOne : '', city, postalCode].filter(Boolean).join(', ');
    return [place, country].filter(Boolean).join(' · ');
  }

  private search(search: Search) {
    const last = this.lastSearch();
    // Queries arrive trimmed, so "cor " after "cor" is a repeat, while the same text for another
    // country is not.
    if (last?.query === search.query && last.countryCode === search.countryCode) return;
    this.lastSearch.set(search);
    // Must come before the search is sent. An answer that arrives synchronously resets the flag,
    // and setting it afterwards would leave the field searching for ever.
    this.searching.set(search.query.length >= SHORTEST_QUERY);
    this.activeOptionIndex.set(-1);
    this.searches.next(search);
  }

  private close() {
    this.isAddressOneFocused.set(false);
    this.activeOptionIndex.set(-1);
  }

  /** Handles a key, and returns whether it did anything. */
  private handleKey(key: string): boolean {
    // The order of the cases matters. Enter with an active row selects it, and with none active
    // the index -1 finds no suggestion, so the key falls through to the case that only closes the
    // list.
    const suggestions = this.addressSuggestions();
    const active = this.activeOptionIndex();
    if (key === 'ArrowDown' && !this.isOpen() && this.hasAnswer() && suggestions.length) {
      this.isAddressOneFocused.set(true);
      this.activeOptionIndex.set(0);
    } else if (key === 'ArrowDown' && this.showsSuggestions()) {
      // Stops at the last row: with two suggestions the index goes from -1 to 0, to 1, and stays
      // at 1.
      this.activeOptionIndex.set(Math.min(active + 1, suggestions.length - 1));
    } else if (key === 'ArrowUp' && this.showsSuggestions()) {
      // Stops at the first row, and doesn't pick one if none was active.
      this.activeOptionIndex.set(active < 0 ? -1 : Math.max(active - 1, 0));
    } else if (key === 'Enter' && this.showsSuggestions() && suggestions[active]) {
      this.selectAddressSuggestion(suggestions[active]);
    } else if (key === 'Enter' || (key === 'Escape' && this.isOpen())) {
      // Enter doesn't save the form from here, because the new street would get the old city.
      this.close();
    } else return false;
    // Tells the caller to suppress the key's default action. Unhandled keys, such as Escape on a
    // closed list, keep theirs.
    return true;
  }
}
