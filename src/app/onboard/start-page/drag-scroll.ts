import { Directive, ElementRef, inject } from '@angular/core';

/** Moving the mouse by this many pixels doesn't count as a drag. */
const A_SHAKY_HAND = 4;

/** Lets a mouse drag a row sideways, as a finger does. */
@Directive({
  selector: '[sharedDragScroll]',
  host: {
    '(mousedown)': 'onStartDragging($event)',
    '(mousemove)': 'onDragging($event)',
    '(mouseup)': 'onStopDragging($event)',
    '(mouseleave)': 'onStopDragging($event)',
  },
})
export class DragScroll {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private mouseDown = false;
  private startX = 0;
  private scrollLeft = 0;
  private wasDragged = false;

  constructor() {
    // Ignores the click at the end of a drag.
    this.element.addEventListener('click', (event) => this.wasDragged && event.detail && keep(event), { capture: true });
  }

  protected onStartDragging(event: MouseEvent) {
    keep(event);
    this.mouseDown = true;
    this.wasDragged = false;
    this.startX = event.pageX;
    this.scrollLeft = this.element.scrollLeft;
  }

  protected onDragging(event: MouseEvent) {
    keep(event);
    if (!this.mouseDown) return;
    const moved = event.pageX - this.startX;
    this.wasDragged ||= Math.abs(moved) > A_SHAKY_HAND;
    this.element.scrollLeft = this.scrollLeft - moved;
  }

  protected onStopDragging(event: MouseEvent) {
    keep(event);
    this.mouseDown = false;
  }
}

function keep(event: Event) {
  event.preventDefault();
  event.stopPropagation();
}
