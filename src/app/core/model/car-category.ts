/** The classes of rental cars by their code. Two codes share a name. */
export const CarCategory = {
  ECAR: 'Economy',
  CCAR: 'Compact',
  ICAR: 'Intermediate',
  SCAR: 'Standard',
  FCAR: 'Full Size',
  IFAR: 'Intermediate SUV',
  PCAR: 'Premium',
  LCAR: 'Luxury',
  STAR: 'Convertible',
  RFAR: 'Standard Elite SUV',
  SFAR: 'Standard SUV',
  MVAR: 'Minivan',
  IVAR: 'Minivan',
  PFAR: 'Large Family SUV',
  FFAR: 'Full Size SUV',
  FVAR: '12 Passenger Van',
  Unknown: 'Unknown',
} as const;

/** The category of a rental car's item, whose id ends in "|" and the code. */
export function rentalCarCategory(itemId: string | null | undefined): string | null {
  if (!itemId) return null;
  const code = itemId.split('|')[1]?.trim() ?? '';
  return Object.hasOwn(CarCategory, code) ? CarCategory[code as keyof typeof CarCategory] : CarCategory.Unknown;
}
