import type { Signal } from '@angular/core';
import { linkedSignal } from '@angular/core';

export type Direction = 'up' | 'down' | 'left' | 'right';

/** The clockwise turn of a drawing, in degrees; a value that is no direction keeps the turn that was in force. */
export const turnOf = (direction: Signal<string>, turns: Record<Direction, number>) =>
  linkedSignal<string, number>({
    source: direction,
    computation: (value, previous) => (turns as Partial<Record<string, number>>)[value] ?? previous?.value ?? 0,
  }).asReadonly();
