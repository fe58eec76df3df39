import type { OperatorFunction } from 'rxjs';
import { map } from 'rxjs';
import { failureOf } from '../api/failure';
import type { GraphqlResult } from '../api/graphql-client';
import { refusalIn } from '../api/refusal';

/**
 * Takes out of an answer what was asked for. An answer that lacks it, or tells an error beside it, is a refusal and fails: a change and
 * what stands afterwards travel in one request, so that a refused change still brings content.
 */
export const delivered = <T, Content>(pick: (data: T) => Content | null | undefined): OperatorFunction<GraphqlResult<T>, Content> =>
  map((answer) => {
    const refusal = refusalIn(answer, 200, '') ?? answer.errors?.[0];
    const content = answer.data && pick(answer.data);
    if (refusal || !content) throw failureOf(refusal ?? { message: 'The answer lacks what was asked for.' });
    return content;
  });
