import type { Maybe } from '../maybe';
import { US_STATES, US_TERRITORIES } from './us-regions';

export enum RegionType {
  Country,
  State,
  Province,
  Territory,
  Parish,
}

/** A country, or a state, province, territory or parish of one. */
export interface Region {
  /** In lower case, for matching. */
  name: string;
  abbreviation: string;
  displayName: string;
  type: RegionType;
}

const regions = (type: RegionType, names: Readonly<Record<string, string>>): Region[] =>
  Object.entries(names).map(([abbreviation, displayName]) => ({ name: displayName.toLowerCase(), abbreviation, displayName, type }));

const byName = (a: Region, b: Region) => (a.name < b.name ? -1 : 1);

/** The countries that an address can be in, the United States first. */
export const COUNTRIES: readonly Region[] = regions(RegionType.Country, {
  US: 'United States',
  BS: 'Bahamas',
  CA: 'Canada',
  CR: 'Costa Rica',
  DO: 'Dominican Republic',
  JM: 'Jamaica',
  MX: 'Mexico',
});

/** The regions of each country, by its code. The Bahamas and Costa Rica have none in addresses. */
export const REGIONS_BY_COUNTRY: Readonly<Partial<Record<string, readonly Region[]>>> = {
  US: [...regions(RegionType.State, US_STATES), ...regions(RegionType.Territory, US_TERRITORIES)].sort(byName),
  CA: [
    ...regions(RegionType.Province, {
      ab: 'Alberta',
      bc: 'British Columbia',
      mb: 'Manitoba',
      nb: 'New Brunswick',
      nl: 'Newfoundland and Labrador',
      ns: 'Nova Scotia',
      on: 'Ontario',
      pe: 'Prince Edward Island',
      qc: 'Quebec',
      sk: 'Saskatchewan',
    }),
    ...regions(RegionType.Territory, { nt: 'Northwest Territories', nu: 'Nunavut', yt: 'Yukon' }),
  ].sort(byName),
  BS: [],
  CR: [],
  DO: regions(RegionType.Province, {
    az: 'Azua',
    bh: 'Bahoruco',
    ba: 'Barahona',
    da: 'Dajabón',
    dn: 'Distrito Nacional',
    du: 'Duarte',
    es: 'El Seibo',
    ep: 'Elías Piña',
    et: 'Espaillat',
    ht: 'Hato Mayor',
    hm: 'Hermanas Mirabal',
    in: 'Independencia',
    al: 'La Altagracia',
    ro: 'La Romana',
    ve: 'La Vega',
    mt: 'María Trinidad Sánchez',
    mn: 'Monseñor Nouel',
    mc: 'Monte Cristi',
    mp: 'Monte Plata',
    pn: 'Pedernales',
    pr: 'Peravia',
    pp: 'Puerto Plata',
    sm: 'Samaná',
    cr: 'San Cristóbal',
    jo: 'San José de Ocoa',
    ju: 'San Juan',
    pm: 'San Pedro de Macorís',
    sz: 'Sánchez Ramírez',
    st: 'Santiago',
    sr: 'Santiago Rodríguez',
    sd: 'Santo Domingo',
    va: 'Valverde',
  }),
  JM: regions(RegionType.Parish, {
    cla: 'Clarendon',
    han: 'Hanover',
    kin: 'Kingston',
    man: 'Manchester',
    por: 'Portland',
    and: 'Saint Andrew',
    ann: 'Saint Ann',
    cat: 'Saint Catherine',
    eli: 'Saint Elizabeth',
    jam: 'Saint James',
    mar: 'Saint Mary',
    tho: 'Saint Thomas',
    tre: 'Trelawny',
    wes: 'Westmoreland',
  }),
  MX: regions(RegionType.State, {
    AG: 'Aguascalientes',
    BC: 'Baja California',
    BS: 'Baja California Sur',
    CM: 'Campeche',
    CMX: 'Ciudad de México',
    CS: 'Chiapas',
    CH: 'Chihuahua',
    CO: 'Coahuila',
    CL: 'Colima',
    DG: 'Durango',
    GT: 'Guanajuato',
    GR: 'Guerrero',
    HG: 'Hidalgo',
    JA: 'Jalisco',
    ME: 'México',
    MI: 'Michoacán',
    MO: 'Morelos',
    NA: 'Nayarit',
    NL: 'Nuevo León',
    OA: 'Oaxaca',
    PB: 'Puebla',
    QE: 'Querétaro',
    QR: 'Quintana Roo',
    SL: 'San Luis Potosí',
    SI: 'Sinaloa',
    SO: 'Sonora',
    TB: 'Tabasco',
    TM: 'Tamaulipas',
    TL: 'Tlaxcala',
    VE: 'Veracruz',
    YU: 'Yucatán',
    ZA: 'Zacatecas',
  }),
};

const isNamed =
  (text: string) =>
  ({ name, abbreviation }: Region) =>
    [name, abbreviation.toLowerCase()].includes(text.toLowerCase());

export const findCountry = (nameOrCode: Maybe<string>) => COUNTRIES.find(isNamed(nameOrCode ?? ''));

export const findRegion = (nameOrCode: Maybe<string>, countryCode: Maybe<string>) =>
  REGIONS_BY_COUNTRY[countryCode ?? '']?.find(isNamed(nameOrCode ?? ''));

/** The first country with this region. Several countries share some of the codes. */
export const findCountryOfRegion = (nameOrCode: Maybe<string>) =>
  COUNTRIES.find(({ abbreviation }) => findRegion(nameOrCode, abbreviation));

export const toUsOrCaRegionCode = (nameOrCode: Maybe<string>) =>
  (findRegion(nameOrCode, 'US') ?? findRegion(nameOrCode, 'CA'))?.abbreviation.toUpperCase();

/** The name of a stored region, or the stored text itself if no region matches. */
export function getRegionDisplayName(value: Maybe<string>, countryCode: Maybe<string>): string {
  const region = findRegion(value, countryCode);
  // For Jamaica and the Dominican Republic only codes are stored, so any other text was typed by the traveller.
  const isOwnText = (countryCode === 'JM' || countryCode === 'DO') && region?.abbreviation !== value?.toLowerCase();
  return (!isOwnText && region?.displayName) || (value ?? '');
}
