/** The classes of what won't happen: pale, and still to be read. */
export const DIMMED =
  'opacity-65 [--color-muted:var(--color-ink)] [--color-ink-navy:var(--color-ink)] [--color-primary-dark:var(--color-ink)] [--color-primary:var(--color-ink)] [--color-navy:var(--color-ink)]';
