/*
 * Checks how several operations travel in one GraphQL document and how their answers find the way
 * back. The real `parse` reads the built documents, so a copy with broken syntax fails the test
 * too.
 */
import { parse } from 'graphql';
import { firstValueFrom, of, toArray } from 'rxjs';
import { LEG_STATUS_QUERY } from '../flight-status/trip-information-documents';
import { buildBatchRequest, mapBatchResponses, sendInBatches } from './batching';

const legKeys = (count: number) => Array.from({ length: count }, (_, i) => ({ legKey: `leg ${i}` }));

// With 12 legs the last index is 11, so the operation becomes `tripInformationStatusv211` and its
// variable `$legKey11`. The field inside keeps its plain name, because only the first name before
// a parenthesis is numbered.
it.each([1, 12])('requests %i legs in one document and matches each answer to its leg', (count) => {
  const { names, batchRequest, variables } = buildBatchRequest(LEG_STATUS_QUERY, legKeys(count));
  const operations = parse(batchRequest).definitions;
  expect(operations).toHaveLength(count);
  expect(batchRequest).toContain(`query tripInformationStatusv2${count - 1}($legKey${count - 1}: String)`);
  expect(batchRequest).toContain(`tripStatusv2: tripInformationStatusv2(legKey: $legKey${count - 1})`);
  expect(variables[`legKey${count - 1}`]).toBe(`leg ${count - 1}`);

  // A single operation is answered under its name without the index, so one leg needs a different
  // key from twelve.
  const answered = Object.fromEntries(
    names.map((name, i) => [count === 1 ? 'tripInformationStatusv2' : name, { tripStatusv2: { tripStatusKey: `${i}` } }]),
  );
  const { data } = mapBatchResponses<{ tripStatusv2: { tripStatusKey: string } }>({ data: answered }, names);
  expect(data?.mappedResponses.map((each) => each?.tripStatusv2.tripStatusKey)).toEqual(names.map((_, i) => `${i}`));
});

// Five copies and one fragment make six definitions. A fragment repeated in each copy would make
// ten.
it('appends a fragment once, however many operations use it', () => {
  const fragment = { fragment: 'fragment seat on Seat { unitKey }' };
  const { batchRequest } = buildBatchRequest('query seats($unitKey: String) { seat(unitKey: $unitKey) { ...seat } }', legKeys(5), [
    fragment,
  ]);
  expect(parse(batchRequest).definitions).toHaveLength(6);
});

it('returns no data if the whole request failed, and only loses the answer of a single failed operation', () => {
  const errors = [{ message: 'no such leg' }];
  expect(mapBatchResponses({ data: null, errors }, ['a0', 'a1'])).toEqual({ data: null, errors });
  expect(mapBatchResponses({ data: { a0: 1, a1: null }, errors }, ['a0', 'a1']).data?.mappedResponses).toEqual([1, null]);
});

// Sizes 0 and 20 lie outside the range from 1 to 12 and fall back to 12, so 25 items go out as 12,
// 12 and 1.
it.each([
  [1, undefined, [1]],
  [12, undefined, [12]],
  [13, undefined, [12, 1]],
  [25, 0, [12, 12, 1]],
  [25, 20, [12, 12, 1]],
  [5, 2, [2, 2, 1]],
])('sends %i items, at most %s at a time, in batches of %j', async (count, size, batches) => {
  expect(await firstValueFrom(sendInBatches(legKeys(count), (batch) => of(batch.length), size))).toEqual(batches);
});

// `forkJoin` completes without a value for an empty list. `toArray` turns that into `[]`, where
// `firstValueFrom` alone would reject.
it('sends and emits nothing without items', async () => {
  expect(await firstValueFrom(sendInBatches([], () => of('asked')).pipe(toArray()))).toEqual([]);
});
