import type { OperatorFunction } from 'rxjs';
import { map } from 'rxjs';
import { failureOf } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { refusalIn } from '../api/refusal';

/**
 * Extracts the requested content from an answer. Fails if the content is missing, or if there is an error too: a request that changes
 * something also reads the result, so even a refused change returns content.
 */
export const delivered = <T, Content>(pick: (data: T) => Content | null | undefined): OperatorFunction<GraphqlResult<T>, Content> =>
  map((answer) => {
    const refusal = refusalIn(answer, 200, '') ?? answer.errors?.[0];
    const content = answer.data && pick(answer.data);
    if (refusal || !content) throw failureOf(refusal ?? { message: 'The answer lacks what was asked for.' });
    return content;
  });
