import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { map, throwError } from 'rxjs';
import { millisOf } from '../core/api/answer-limit';
import { failureOf } from '../core/api/failure';
import { GladlyConfig } from '../core/config/config-tokens';
import type { SsrCode } from '../core/model/booking/ssr-codes';

/** Loads articles from the help centre. */
@Injectable({ providedIn: 'root' })
export class HelpAnswersService {
  private readonly http = inject(HttpClient);
  private readonly config = inject(GladlyConfig);

  /** The HTML of the article about a special service. It comes from outside, so show it only with `[innerHTML]`, which sanitises it. */
  getAnswer(ssrCode: SsrCode): Observable<string> {
    const { gladlyApi, gladlyOrgId, mappedArticles } = this.config;
    const article = mappedArticles[ssrCode];
    if (!article) return throwError(() => failureOf({ message: `There is no article about "${ssrCode}".` }));
    return this.http
      .get<{ bodyHtml?: string | null } | null>(`${gladlyApi}/api/v1/orgs/${gladlyOrgId}/answers/${article}`, { timeout: millisOf() })
      .pipe(
        map((answer) => {
          if (!answer?.bodyHtml) throw failureOf({ message: 'The article is empty.' });
          return answer.bodyHtml;
        }),
      );
  }
}
