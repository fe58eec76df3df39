import type { ComponentRef, InputSignal, OnInit } from '@angular/core';
import {
  booleanAttribute,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  inputBinding,
  numberAttribute,
  output,
  ViewContainerRef,
} from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { BackPriority } from '../modal/back-priority';
import { isOnTop } from '../modal/overlay-order';
import type { TooltipSide } from './place-bubble';
import { TooltipOverlay } from './tooltip-overlay';

let triggers = 0;

/** The base of both tooltips. It shows a bubble while the pointer or the focus is on the trigger, or the pointer on the bubble. */
@Directive({
  host: {
    '(pointerenter)': 'isTouched = $event.pointerType === "touch"',
    '(mouseenter)': 'show()',
    '(focus)': 'show()',
    '(click)': 'show()',
    '(mouseleave)': 'isTouched || hide($event)',
    '(blur)': 'hide($event)',
  },
})
export abstract class TooltipTrigger implements OnInit {
  protected readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly views = inject(ViewContainerRef);
  private readonly platform = inject(Platform);

  /** A text, or a template of the caller. */
  abstract readonly content: InputSignal<unknown>;
  abstract readonly context: InputSignal<object | null>;

  readonly position = input<TooltipSide>('bottom');
  readonly leftOffset = input(0, { transform: numberAttribute });
  readonly topOffset = input(0, { transform: numberAttribute });
  readonly enabled = input<boolean | (() => boolean)>(true);
  readonly fadeTime = input(300, { transform: numberAttribute });
  /** Lets the keyboard reach the trigger. */
  readonly initFocusState = input(true, { transform: booleanAttribute });

  readonly tooltipShown = output();

  readonly tooltipId = `shared-tooltip-${triggers++}`;
  protected bubble?: ComponentRef<TooltipOverlay>;
  /** After a tap some browsers report that the mouse, which rests elsewhere, has left the trigger. */
  protected isTouched = false;
  private closed = new AbortController();
  private leaving?: ReturnType<typeof setTimeout>;

  constructor() {
    inject(DestroyRef).onDestroy(() => this.remove());
  }

  ngOnInit() {
    if (this.initFocusState()) this.element.tabIndex = 0;
  }

  /** Adds the subclass's own listeners, which end when the bubble closes. */
  protected abstract listenWhileOpen(until: AbortSignal): void;

  protected isEnabled() {
    const enabled = this.enabled();
    return typeof enabled === 'function' ? enabled() : enabled;
  }

  protected show() {
    if (!this.isEnabled()) return;
    if (!this.bubble) this.open();
    this.stay();
  }

  protected hide({ relatedTarget }: Pick<MouseEvent, 'relatedTarget'>) {
    if (!this.layer()?.contains(relatedTarget as Node | null)) this.leave();
  }

  protected remove() {
    clearTimeout(this.leaving);
    this.closed.abort();
    this.bubble?.destroy();
    this.bubble = undefined;
  }

  private open() {
    const bubble = this.views.createComponent(TooltipOverlay, {
      bindings: [
        inputBinding('content', this.content),
        inputBinding('context', this.context),
        inputBinding('position', this.position),
        inputBinding('leftOffset', this.leftOffset),
        inputBinding('topOffset', this.topOffset),
        inputBinding('baseElement', () => this.element),
        inputBinding('tooltipId', () => this.tooltipId),
      ],
    });
    this.bubble = bubble;
    this.closed = new AbortController();
    const until = this.closed.signal;
    const layer = this.layer()!;
    layer.style.opacity = '0';
    layer.style.transitionDuration = `${this.fadeTime()}ms`;
    layer.addEventListener('mouseenter', () => this.stay(), { signal: until });
    layer.addEventListener('mouseleave', () => this.leave(), { signal: until });
    // No container can cut the bubble off here, and it still belongs to the dialog around its trigger.
    (this.element.closest('.cdk-overlay-pane') ?? document.body).append(layer);
    document.addEventListener('pointerdown', (press) => this.hideByPressBeside(press), { capture: true, signal: until });
    this.closeOnBack(until);
    this.describe(until);
    bubble.changeDetectorRef.detectChanges();
    bubble.instance.calculatePosition();
    // Moves the bubble before the browser draws it. In the corner of the screen, it could open under the pointer and close again at once.
    bubble.changeDetectorRef.detectChanges();
    this.listenWhileOpen(until);
    this.tooltipShown.emit();
  }

  /** Closes the bubble for a finger that swipes the page or taps on plain text, because that sends no `mouseleave`. */
  private hideByPressBeside({ target }: Event) {
    if (!this.element.contains(target as Node)) this.hide({ relatedTarget: target });
  }

  private closeOnBack(until: AbortSignal) {
    const backButton = this.platform.backButton.subscribeWithPriority(BackPriority.Panels, (next) =>
      isOnTop(this.element) ? this.remove() : next(),
    );
    until.addEventListener('abort', () => backButton.unsubscribe());
  }

  private describe(until: AbortSignal) {
    const own = this.element.getAttribute('aria-describedby');
    this.element.setAttribute('aria-describedby', own ? `${own} ${this.tooltipId}` : this.tooltipId);
    until.addEventListener('abort', () => {
      if (own) this.element.setAttribute('aria-describedby', own);
      else this.element.removeAttribute('aria-describedby');
    });
  }

  private stay() {
    clearTimeout(this.leaving);
    this.layer()!.style.opacity = '1';
  }

  private leave() {
    const layer = this.layer();
    if (!layer) return;
    clearTimeout(this.leaving);
    layer.style.opacity = '0';
    this.leaving = setTimeout(() => this.remove(), this.fadeTime());
  }

  private layer() {
    return this.bubble?.location.nativeElement as HTMLElement | undefined;
  }
}
