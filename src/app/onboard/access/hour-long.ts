/*
 * A small cache in memory whose entries expire by the clock; expired ones are ignored when read
 * but stay until overwritten, deleted or cleared.
 */
import { HOUR } from '../../core/model/time/time-lengths';

/** Keeps values by their keys, each for an hour. */
export class HourLong<T> {
  private readonly entries = new Map<string, { value: T; until: number }>();

  get(key: string): T | undefined {
    const entry = this.entries.get(key);
    return entry && entry.until > Date.now() ? entry.value : undefined;
  }

  set(key: string, value: T | undefined) {
    // Undefined can't be cached: it removes the old entry.
    if (value === undefined) this.entries.delete(key);
    else this.entries.set(key, { value, until: Date.now() + HOUR });
  }

  clear() {
    this.entries.clear();
  }
}
