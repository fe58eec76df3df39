/** The countries that the airline's travellers come from. */
const codes = `
AR AT AU BE BO BR BS CA CH CL CN CO CR CU CZ DE DK DO EC EG ES FI FR GB GR GT HN HT IE IL IN IT JM JP KR MX NG NI NL NO NZ PA PE PH
PL PT SE SG SV TR TT TZ UA US UY VE VN ZA`;

const names = new Intl.DisplayNames('en', { type: 'region' });

/** Names as official lists spell them. */
const formalNames: Record<string, string> = {
  BO: 'Bolivia, Plurinational State of',
  KR: 'Korea, Republic of',
  TZ: 'Tanzania, United Republic of',
  VE: 'Venezuela, Bolivarian Republic of',
};

/** All countries that travellers can choose as their nationality or for their passport, even where the airline doesn't fly. */
export const countries = codes
  .trim()
  .split(/\s+/)
  .map((countryCode) => ({ countryCode, name: formalNames[countryCode] ?? names.of(countryCode)! }))
  .sort((a, b) => a.name.localeCompare(b.name));
