import type { OverlayRef } from '@angular/cdk/overlay';
import type { AfterContentChecked, OnDestroy, OnInit } from '@angular/core';
import {
  afterNextRender,
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  computed,
  contentChild,
  DestroyRef,
  ElementRef,
  inject,
  Injector,
  input,
  PendingTasks,
  signal,
  viewChild,
  runInInjectionContext,
} from '@angular/core';
import { NgControl } from '@angular/forms';
import { NavigationEnd, Router } from '@angular/router';
import { filter, fromEvent, takeUntil } from 'rxjs';
import { firstUse } from '../../platform/loading/first-use';
import { lazily } from '../../platform/loading/lazily';
import type { FailureMessage } from '../../platform/notifications/failure-message';
import { failureMessage } from '../../platform/notifications/failure-message';
import { ignoreSecondTap } from '../double-tap';
import { AriaRequired } from '../form-field/aria-required';
import { createControlValidation } from '../form-field/control-validation';
import { FORM_FIELD } from '../form-field/form-field-token';
import { ChevronIcon } from '../icons/chevron-icon';
import { closeOnBack } from '../modal/close-on-back';
import { anchorMoves } from './anchor-moves';
import { PinnedOptions } from './pinned-options';
import { SelectBaseDirective } from './select-base-directive';
import { SELECT_HOST } from './select-host';
import { SelectPanel } from './select-panel';
import { SelectSearch } from './select-search';

/** A page's replacement for the select's own button. */
interface SelectTrigger {
  element: HTMLElement;
  focus: () => void;
}

let count = 0;

const loadPanel = () => import('./select-panel');

/** Lets the traveller choose one of its `shared-option`s from a list. */
@Component({
  selector: 'shared-select',
  exportAs: 'sharedSelect',
  imports: [AriaRequired, ChevronIcon, PinnedOptions, SelectPanel],
  providers: [{ provide: SELECT_HOST, useExisting: Select }],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    '[class]': 'isFramed() ? "kit-field kit-framed kit-select" : inline() ? "inline-block" : "block"',
    '[class.kit-field-focused]': 'isFramed() && isOpen()',
    '[class.kit-framed-invalid]': 'isFramed() && showErrors()',
    '[class.animate-pulse]': 'isLoading()',
    '[attr.aria-busy]': 'isLoading() || null',
  },
  templateUrl: './select.html',
})
export class Select extends SelectBaseDirective implements OnInit, AfterContentChecked, OnDestroy {
  readonly placeholder = input('');
  /** The name for screen readers, if no field's label provides one. */
  readonly ariaLabel = input<string | null>(null, { alias: 'aria-label' });
  /** The id of the select's button, for a label that the page provides itself. */
  readonly buttonId = input<string>();
  /** Makes the select look like a link in running text. */
  readonly inline = input(false, { transform: booleanAttribute });
  /** Shows the choice, but doesn't let the traveller change it. */
  readonly readonly = input(false, { transform: booleanAttribute });
  readonly overlayAlign = input<'start' | 'end'>('start');
  /** Opens the list's search box in place of the field, so that the traveller seems to type in the field itself. */
  readonly searchInField = input(false, { transform: booleanAttribute });
  readonly noResultsText = input('No results found');

  protected readonly search = contentChild(SelectSearch, { descendants: true });
  private readonly button = viewChild<ElementRef<HTMLButtonElement>>('trigger');
  private readonly pinned = viewChild(PinnedOptions);
  private readonly router = inject(Router);
  private readonly injector = inject(Injector);
  private readonly pending = inject(PendingTasks);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly pinnedClones = () => this.pinned()?.clones() ?? [];

  protected readonly field = inject(FORM_FIELD, { optional: true });
  /** Outside a field, the select draws the frame itself. */
  protected readonly isFramed = computed(() => !this.field && !this.inline());
  protected readonly name = computed(() => this.ariaLabel() ?? (this.field ? null : this.placeholder()));
  /** Whether the page has a label for the button's id. For screen readers, that label replaces the placeholder. */
  private readonly hasOwnLabel = signal(false);
  protected readonly triggerName = computed(() => (this.hasOwnLabel() ? this.ariaLabel() : this.name()));
  protected readonly labelledBy = computed(() => (this.name() === null ? this.field?.labelId : null));
  private readonly binding = inject(NgControl, { optional: true, self: true });
  private readonly validation = createControlValidation(this.binding, inject(DestroyRef));
  /** At one side of a field, the select shows only its own errors. */
  protected readonly showErrors = computed(() => (this.inline() ? undefined : this.field?.showErrors()) ?? this.validation.showErrors());

  readonly panelId = `shared-select-panel-${count++}`;
  protected readonly isClosing = signal(false);
  protected readonly isPanelLoaded = signal(false);
  protected readonly isLoading = computed(() => this.isOpen() && !this.isPanelLoaded());
  protected readonly isPanelShown = computed(() => this.isOpen() || this.isClosing());
  protected readonly anchor = signal<HTMLElement | undefined>(undefined);
  protected readonly width = signal<number | string>('');
  /** Below the field, or above it if there isn't enough room. */
  protected readonly places = computed(() => {
    const x = { originX: this.overlayAlign(), overlayX: this.overlayAlign() };
    if (this.searchInField()) return [{ ...x, originY: 'top', overlayY: 'top' } as const];
    return [
      { ...x, originY: 'bottom', overlayY: 'top', offsetY: 4 } as const,
      { ...x, originY: 'top', overlayY: 'bottom', offsetY: -4 } as const,
    ];
  });

  private customTrigger?: SelectTrigger;
  private overlay?: OverlayRef;
  private fade?: ReturnType<typeof setTimeout>;
  private message?: FailureMessage;
  private typed = '';
  private typingPause?: ReturnType<typeof setTimeout>;

  constructor() {
    super();
    if (this.binding) this.binding.valueAccessor = this;
    closeOnBack(this.isOpen, () => this.close());
    void firstUse.then(loadPanel).catch(() => undefined);
    afterNextRender(() => this.hasOwnLabel.set(!!this.button()?.nativeElement.labels.length));
  }

  ngOnInit() {
    // The arrow is where the field would put its error icon.
    if (!this.inline()) this.field?.setHasCustomIndicator(true);
  }

  ngAfterContentChecked() {
    this.validation.init();
  }

  ngOnDestroy() {
    this.field?.setHasCustomIndicator(false);
    clearTimeout(this.fade);
    clearTimeout(this.typingPause);
  }

  open() {
    this.forgetTyping();
    const trigger = this.trigger()?.element;
    if (!trigger || this.isDisabled() || this.readonly() || this.isOpen()) return;
    if (this.isClosing()) this.stopFading();
    const field = trigger.closest<HTMLElement>('[data-input-row]');
    this.anchor.set(field ?? trigger);
    // As wide as the field. In running text, as wide as the options need.
    this.width.set(this.inline() && !field ? '' : this.anchor()!.offsetWidth);
    this.activateOption(undefined);
    this.isOpen.set(true);
    if (!this.isPanelLoaded()) this.pending.run(() => this.drawPanel());
  }

  close({ skipFocus = false } = {}) {
    if (!this.isOpen()) return;
    this.forgetTyping();
    this.isOpen.set(false);
    this.isClosing.set(true);
    // Lets a tap through to the page while the list fades out.
    if (this.overlay) this.overlay.overlayElement.style.pointerEvents = 'none';
    // Without a fade, the event for the end of the transition never comes.
    this.fade = setTimeout(() => this.removePanel(), 150);
    if (skipFocus) this.reportTouch();
    else this.focusTrigger();
  }

  toggle() {
    const trigger = this.trigger()?.element;
    if (trigger) ignoreSecondTap(trigger);
    if (this.isOpen()) this.close();
    else this.open();
  }

  openIfClosed() {
    if (!this.isOpen()) this.open();
  }

  /** Called by a component that replaces the select's own button. It has to open the list itself. */
  registerTrigger(trigger: SelectTrigger) {
    this.customTrigger = trigger;
  }

  focusTrigger() {
    this.trigger()?.focus();
  }

  protected onTriggerKeydown(event: KeyboardEvent) {
    // A space chooses the highlighted option, but not in the middle of a typed "Hana Sato".
    const isInText = !!this.searchTerm() || (!!this.typed && !!this.findByBeginning(`${this.typed} `));
    const isLetter = event.key.length === 1 && (event.key !== ' ' || isInText);
    const isText = isLetter && !event.altKey && !event.ctrlKey && !event.metaKey;
    if (isText && !this.search()) {
      event.preventDefault();
      this.type(event.key);
    } else if (isText && this.isOpen()) {
      // The search box will get the focus only once the list is drawn.
      event.preventDefault();
      this.onSearchInput(this.searchTerm() + event.key);
    } else if (this.isOpen()) {
      this.handleArrowKeys(event);
    } else if (['ArrowDown', 'ArrowUp', 'Enter', ' '].includes(event.key)) {
      event.preventDefault();
      this.open();
    }
  }

  /** Moving the focus into the select's own list doesn't count as leaving. */
  protected leaveTrigger() {
    if (!this.isOpen()) this.reportTouch();
  }

  protected startPanel(overlay: OverlayRef) {
    this.overlay = overlay;
    anchorMoves(this.anchor()!)
      .pipe(takeUntil(overlay.detachments()))
      .subscribe(() => overlay.updatePosition());
    // The keyboard for the search box makes the page lower. At the top, the field has the most room below it, where the list then opens.
    fromEvent(window, 'resize')
      .pipe(takeUntil(overlay.detachments()))
      .subscribe(() => this.anchor()!.scrollIntoView({ block: this.search() ? 'start' : 'nearest' }));
    // The list hangs below the whole field, which may also hold an input, such as a phone number. A press on that counts as outside.
    overlay
      .outsidePointerEvents()
      .pipe(
        filter(({ target }) => !this.host.contains(target as Node)),
        takeUntil(overlay.detachments()),
      )
      .subscribe(() => this.closeFromOutside());
    // Waits for the end of the navigation, because going back may only close this list.
    this.router.events
      .pipe(
        filter((event) => event instanceof NavigationEnd),
        takeUntil(overlay.detachments()),
      )
      .subscribe(() => {
        this.close({ skipFocus: true });
        this.removePanel();
      });
    this.showActiveOption();
  }

  private showActiveOption() {
    requestAnimationFrame(() => {
      // If the traveller has already pressed Escape, the focus is back on the field.
      if (!this.isOpen()) return;
      this.activeOption()?.element.scrollIntoView({ block: 'nearest' });
      this.search()?.focus();
    });
  }

  /** Somebody opens the list again, or types, while it still fades out. */
  private stopFading() {
    clearTimeout(this.fade);
    this.isClosing.set(false);
    this.searchTerm.set('');
    if (this.overlay) this.overlay.overlayElement.style.pointerEvents = '';
    this.showActiveOption();
  }

  protected removePanel() {
    if (!this.isClosing()) return;
    clearTimeout(this.fade);
    this.isClosing.set(false);
    this.searchTerm.set('');
    // A page that the traveller has left isn't drawn again, so its list would stay over the next page.
    this.overlay?.detach();
  }

  private async drawPanel() {
    this.message?.close();
    try {
      await lazily(loadPanel);
      this.isPanelLoaded.set(true);
    } catch (failure) {
      this.close();
      this.message ??= runInInjectionContext(this.injector, failureMessage);
      this.message.tell('This list can’t be opened right now. Please try again.', { failure });
    }
  }

  /** If the traveller pressed another field, the focus stays there. */
  private closeFromOutside() {
    const { activeElement } = document;
    this.close({ skipFocus: activeElement !== document.body && !activeElement?.closest('.kit-panel') });
  }

  private trigger(): SelectTrigger | undefined {
    const element = this.button()?.nativeElement;
    return this.customTrigger ?? (element && { element, focus: () => element.focus() });
  }

  /** Letters typed without a pause belong to the same word. */
  private type(letter: string) {
    this.openIfClosed();
    clearTimeout(this.typingPause);
    this.typed += letter.toLowerCase();
    this.typingPause = setTimeout(() => this.forgetTyping(), 500);
    this.moveTo(this.findByBeginning(this.typed));
  }

  private forgetTyping() {
    clearTimeout(this.typingPause);
    this.typed = '';
  }
}
