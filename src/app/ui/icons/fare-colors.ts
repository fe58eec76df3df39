/** The colour of each fare bundle, and of a fare without one, by the names that icons accept. */
export const FARE_COLORS: Readonly<Partial<Record<string, string>>> = {
  'no-flex': '#6B6B6B',
  qira: 'var(--color-primary)',
  qirer: '#0C4D9D',
  qirest: '#002859',
};
