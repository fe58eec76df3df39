export const MIN_DRIVER_AGE = 25;

/** The extras that are offered with a rental car, by their code. */
export const CAR_PERSONALIZATION_TITLES: Readonly<Partial<Record<string, string>>> = {
  '0-13': 'GPS Navigation',
  '0-109': 'Additional Driver',
  '0-110': 'Roadside Assistance',
};
