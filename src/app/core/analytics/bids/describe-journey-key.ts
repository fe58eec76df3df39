import dayjs from 'dayjs';

/** The number of fields for each flight in a journey's key. */
const FIELDS_OF_A_FLIGHT = 9;

/** Reads the flights, stations and departure from a journey's key; empty for an unreadable key. */
export function describeJourneyKey(journeyKey: string) {
  const tokens = decodeBase64Url(journeyKey)
    .replace('^', '')
    .split(/[~\x7f]/);
  const flights: string[] = [];
  for (let i = 0; tokens[i] && tokens[i + 1]?.trimStart(); i += FIELDS_OF_A_FLIGHT) flights.push(tokens[i]! + tokens[i + 1]!.trimStart());
  if (!flights.length) return '';
  return `${flights.join(' | ')} ${tokens[4]}-${tokens.at(-4)} on ${dayjs(tokens[5]).format('MMM D h:mma')}`;
}

function decodeBase64Url(text: string) {
  try {
    return atob(text.replaceAll('-', '+').replaceAll('_', '/'));
  } catch {
    return '';
  }
}
