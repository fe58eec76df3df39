/*
 * Renders a text or a caller's template in a fixed layer and holds the coordinates computed for
 * it. The inputs say what to show and which element to stand beside; calculatePosition measures
 * that element and the box, and puts the result into a signal that the host's style bindings read.
 * So the view has to be rendered before that call, and change detection has to run after it before
 * the bubble moves.
 */
import { NgTemplateOutlet } from '@angular/common';
import type { ElementRef } from '@angular/core';
import { ChangeDetectionStrategy, Component, computed, input, signal, TemplateRef, viewChild } from '@angular/core';
import type { TooltipSide } from './place-bubble';
import { placeBubble } from './place-bubble';

/** The bubble of a tooltip. It stays in its place until `calculatePosition` is called again. */
@Component({
  selector: 'shared-tooltip-overlay',
  imports: [NgTemplateOutlet],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'fixed z-[9999] transition-opacity',
    '[class]': 'position()',
    '[style.left.px]': 'place().left',
    '[style.top.px]': 'place().top',
    '[style.--arrow-shift.px]': 'place().arrowShift',
  },
  template: `
    <div
      #box
      role="tooltip"
      [id]="tooltipId()"
      class="relative w-max max-w-[calc(100vw-16px)] rounded-2xl border border-[#bdbdbd] bg-white p-4 shadow-[0_2px_8px_rgb(0_0_0/20%)]"
    >
      <span class="arrow"></span>
      @if (template(); as content) {
        <ng-container [ngTemplateOutlet]="content" [ngTemplateOutletContext]="context()" />
      } @else {
        <span class="inline-block max-w-64 font-sans text-sm">{{ content() }}</span>
      }
    </div>
  `,
  styleUrl: './tooltip-overlay.css',
})
export class TooltipOverlay {
  readonly position = input<TooltipSide>('bottom');
  readonly baseElement = input.required<HTMLElement>();
  readonly leftOffset = input(0);
  readonly topOffset = input(0);
  readonly content = input<unknown>();
  readonly context = input<object | null>(null);
  readonly tooltipId = input('');

  private readonly box = viewChild.required<ElementRef<HTMLElement>>('box');

  /**
   * Null for anything but a TemplateRef, which sends the content to the plain text branch.
   */
  protected readonly template = computed(() => {
    const content = this.content();
    return content instanceof TemplateRef ? (content as TemplateRef<unknown>) : null;
  });
  protected readonly place = signal({ left: 0, top: 0, arrowShift: 0 });

  /**
   * Both rectangles are relative to the window, which suits the fixed host, so scrolling needs no
   * correction. Before the first render this throws, because the box is a required query.
   */
  calculatePosition() {
    this.place.set(
      placeBubble(
        this.position(),
        this.baseElement().getBoundingClientRect(),
        this.box().nativeElement.getBoundingClientRect(),
        { width: innerWidth, height: innerHeight },
        { left: this.leftOffset(), top: this.topOffset() },
      ),
    );
  }
}
