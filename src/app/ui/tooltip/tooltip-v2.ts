import { Directive, input } from '@angular/core';
import { TooltipTrigger } from './tooltip-trigger';

/** A tooltip that stays where it opened, and stays open while it is switched off. */
@Directive({ selector: '[sharedTooltipV2]' })
export class TooltipV2 extends TooltipTrigger {
  readonly content = input<unknown>('', { alias: 'sharedTooltipV2' });
  readonly context = input<object | null>(null, { alias: 'sharedTooltipV2Context' });

  /** Accepted for older pages. None of these four changes anything. */
  readonly center = input(false);
  readonly delay = input(1500);
  readonly persist = input(true);
  readonly boundarySearchRecursionLimit = input<number>();

  protected override hide(event: Pick<MouseEvent, 'relatedTarget'>) {
    if (this.isEnabled()) super.hide(event);
  }

  protected listenWhileOpen() {}
}
