const codes = `
AD AE AF AG AL AM AO AR AT AU AZ BA BB BD BE BF BG BH BI BJ BN BO BR BS BT BW BY BZ CA CD CF CG CH CI CL CM CN CO CR CU CV CY CZ
DE DJ DK DM DO DZ EC EE EG ER ES ET FI FJ FM FR GA GB GD GE GH GM GN GQ GR GT GW GY HN HR HT HU ID IE IL IN IQ IR IS IT JM JO JP
KE KG KH KI KM KN KP KR KW KZ LA LB LC LI LK LR LS LT LU LV LY MA MC MD ME MG MH MK ML MM MN MR MT MU MV MW MX MY MZ NA NE NG NI
NL NO NP NR NZ OM PA PE PG PH PK PL PT PW PY QA RO RS RU RW SA SB SC SD SE SG SI SK SL SM SN SO SR SS ST SV SY SZ TD TG TH TJ TL
TM TN TO TR TT TV TW TZ UA UG US UY UZ VA VC VE VN VU WS YE ZA ZM ZW`;

const names = new Intl.DisplayNames('en', { type: 'region' });

/** As official lists have them. */
const formalNames: Record<string, string> = {
  BO: 'Bolivia, Plurinational State of',
  KR: 'Korea, Republic of',
  TZ: 'Tanzania, United Republic of',
  VE: 'Venezuela, Bolivarian Republic of',
};

/** The countries by their codes, whether or not the airline flies there: travellers come from everywhere. */
export const countries = codes
  .trim()
  .split(/\s+/)
  .map((countryCode) => ({ countryCode, name: formalNames[countryCode] ?? names.of(countryCode)! }))
  .sort((a, b) => a.name.localeCompare(b.name));
