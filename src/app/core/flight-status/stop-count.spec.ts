import { getStopsAndZuvedIdovsFromJourney } from './stop-count';

it.each([
  [[1], 'NONSTOP', 0, 0],
  [[2], 'ZuvedIdov', 0, 1],
  [[3], '2 ZuvedIdovs', 0, 2],
  [[1, 1], '1 Stop', 1, 0],
  [[1, 1, 1], '2 Stops', 2, 0],
  [[2, 1], '1 Stop and 1 ZuvedIdov', 1, 1],
  [[], 'NONSTOP', 0, 0],
])('describes the stops of segments with %j legs as "%s"', (legCounts, text, stops, zuvedIdovs) => {
  const journey = { segments: legCounts.map((length) => ({ legs: Array.from({ length }) })) };
  expect(getStopsAndZuvedIdovsFromJourney(journey, true, true)).toBe(text);
  expect(getStopsAndZuvedIdovsFromJourney(journey)).toEqual({ stops, zuvedIdovs });
});
