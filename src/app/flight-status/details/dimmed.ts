/** The classes for anything cancelled: pale, but still readable. */
export const DIMMED =
  'opacity-65 [--color-muted:var(--color-ink)] [--color-ink-navy:var(--color-ink)] [--color-primary-dark:var(--color-ink)] [--color-primary:var(--color-ink)] [--color-navy:var(--color-ink)]';
