import type { Signal } from '@angular/core';
import { linkedSignal } from '@angular/core';

export type Direction = 'up' | 'down' | 'left' | 'right';

/** The clockwise rotation of a drawing, in degrees. An unknown direction keeps the previous rotation. */
export const turnOf = (direction: Signal<string>, turns: Record<Direction, number>) =>
  linkedSignal<string, number>({
    source: direction,
    computation: (value, previous) => (turns as Partial<Record<string, number>>)[value] ?? previous?.value ?? 0,
  }).asReadonly();
