/*
 * Looks up a conversion first by kind and then by the pair of units, and returns finished text
 * with the unit in it.
 */
import type { PipeTransform } from '@angular/core';
import { Pipe } from '@angular/core';

/**
 * The locale is fixed, so the thousands separator stays a comma on every device: 35,629 ft / 3.281
 * becomes "10,859 m".
 */
const rounded = (factor: number, unit: string) => (value: number) => `${Math.round(value * factor).toLocaleString('en-US')} ${unit}`;

/**
 * Each key works in one direction only: 'mi km' doesn't provide 'km mi'.
 */
const conversions: Partial<Record<string, Partial<Record<string, (value: number) => string>>>> = {
  speed: { 'mph kph': rounded(1.609, 'kph') },
  distance: {
    'in cm': (value) => `${value * 2.54} cm`,
    'ft m': rounded(1 / 3.281, 'm'),
    'mi km': rounded(1.609, 'km'),
  },
};

/** Converts a figure from the airline's units to those of most other countries. */
@Pipe({ name: 'metric' })
export class MetricPipe implements PipeTransform {
  transform(value: number, kind: string, from: string, to: string): string {
    const ofKind = conversions[kind];
    return ofKind ? (ofKind[`${from} ${to}`]?.(value) ?? 'Unsupported Conversion') : '';
  }
}
