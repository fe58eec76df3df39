import { Directive, input } from '@angular/core';
import { TooltipTrigger } from './tooltip-trigger';

/** A tooltip that moves with the page and closes at Escape. */
@Directive({ selector: '[sharedTooltip]' })
export class Tooltip extends TooltipTrigger {
  readonly content = input<unknown>('', { alias: 'sharedTooltip' });
  readonly context = input<object | null>(null, { alias: 'sharedTooltipContext' });

  protected listenWhileOpen(until: AbortSignal) {
    let frame = 0;
    const follow = () => {
      frame ||= requestAnimationFrame(() => {
        frame = 0;
        this.bubble?.instance.calculatePosition();
      });
    };
    // The capture phase sees the scrolling of every container, and Escape before any dialog does.
    window.addEventListener('scroll', follow, { capture: true, passive: true, signal: until });
    document.addEventListener('keydown', (event) => this.closeByKey(event), { capture: true, signal: until });
  }

  private closeByKey(event: KeyboardEvent) {
    if (event.key !== 'Escape') return;
    event.preventDefault();
    this.remove();
  }
}
