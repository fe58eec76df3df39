import type { WritableSignal } from '@angular/core';
import { Directive, inject, signal } from '@angular/core';

/**
 * Knows which lines inside it are open. The payment page draws its summary anew when the window's width changes, and the lines that were
 * open stay open.
 */
@Directive({ selector: '[appOpenLines]' })
export class OpenLines {
  private readonly lines = new Map<string, WritableSignal<boolean>>();

  stateOf(name: string) {
    const state = this.lines.get(name) ?? signal(false);
    this.lines.set(name, state);
    return state;
  }
}

/** Whether the line with this name is open. */
export const openLine = (name: string) => inject(OpenLines, { optional: true })?.stateOf(name) ?? signal(false);
