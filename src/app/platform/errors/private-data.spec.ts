/*
 * Pins down what the private-data filters remove and what they must leave alone. Each row pairs a
 * text with its filtered form, which is then filtered again to show that it no longer changes. A
 * last test sends an event with circular metadata through the event filter.
 */
import { reportableEvent, reportableText } from './private-data';

// In the row that ends in "Hana Sa" the JSON never closes, so endOfJson returns the end of the
// text, parsing fails, and a single * replaces all of it.
it.each([
  ['https://app.example/tabs/my-trips/trip/FAMILY?lastName=Sato#seats', 'https://app.example/tabs/my-trips/trip/*'],
  ['from /tabs/trip/FAMILY/seats to /tabs/home', 'from /tabs/trip/*/seats to /tabs/home'],
  ['?lastName=Sato', ''],
  ['app-upgrade.flex > button#up.w-[3rem][aria-label="Upgrade "Hana" Sato"][type="button"]', 'app-upgrade.flex > button#up.w-[3rem]'],
  ["Can't read undefined (reading 'seatKey')", "Can't read undefined (reading 'seatKey')"],
  ["Can't read undefined (reading 'name')", "Can't read undefined (reading 'name')"],
  ['No guest "Hana Sato" on \'/trip/FAMILY\'', 'No guest "*" on \'/trip/*\''],
  ['Previous value: "hana". Current value: "hana.sato". No `pipeName`.', 'Previous value: "*". Current value: "*". No `pipeName`.'],
  ['Refused: {"code":"U9","field":"Hana"} (again)', 'Refused: {"code":"U9","field":"*"} (again)'],
  ['Refused: {"field":"Hana Sa', 'Refused: *'],
  ['Sent to hana@tavro.example, paid with 4111 1111-1111 1111 until 04/30', 'Sent to *, paid with * until *'],
  ['at save (https://app.example/chunk-Bw3_X.js:1:234)', 'at save (https://app.example/chunk-Bw3_X.js:1:234)'],
  ['Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36', 'Mozilla/5.0 (X11; Linux x86_64) AppleWebKit/537.36'],
])('turns "%s" into "%s"', (text, reportable) => {
  expect(reportableText(text)).toBe(reportable);
  // Some texts pass the filter more than once.
  expect(reportableText(reportable)).toBe(reportable);
});

it('filters the events of the crash reporter, whose metadata refers to itself', () => {
  const sdkProcessingMetadata: Record<string, unknown> = {};
  sdkProcessingMetadata['client'] = { sdkProcessingMetadata };
  const event = reportableEvent({ transaction: '/trip/FAMILY', sdkProcessingMetadata });
  expect(event.transaction).toBe('/trip/*');
  // toBe asks for the very same object, because a copy made through JSON would throw on the
  // circle.
  expect(event.sdkProcessingMetadata).toBe(sdkProcessingMetadata);
});
