import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer, finalize, of, switchMap, take, timeout } from 'rxjs';
import { millisOf } from '../../core/api/answer-limit';
import { IdentityTokens } from '../../core/api/identity-tokens';
import { VexaServiceName } from '../../core/api/vexa-service-name';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import { ChatError, isErrorBody } from './chat-error';
import type { AiSearchStreamEvent } from './read-answer';
import { readAnswer } from './read-answer';

/** An answer in one piece. */
export interface ChatReply {
  message?: string | null;
  chat_id?: string | null;
}

/** If the service is silent for this long, it won't answer any more. */
const SILENCE_MILLIS = 30_000;

/** Sends questions to the airline's answers service, which streams its answers. */
@Injectable({ providedIn: 'root' })
export class AiSearchService {
  private readonly http = inject(HttpClient);
  private readonly identity = inject(IdentityTokens);
  private readonly baseUrl = `${inject(KVQ_CONFIG).vexaApiGatewayBaseUrl}/${VexaServiceName.SuperRag}`;

  /** Emits the answer so far, again and again until it is `done`. Unsubscribing cancels the request without an error. */
  searchStream(question: string, chatId: string | null): Observable<AiSearchStreamEvent> {
    return defer(() => {
      const request = new AbortController();
      return this.token().pipe(
        switchMap((token) =>
          fetchUnbuffered(`${this.baseUrl}/chat`, {
            method: 'POST',
            headers: { 'Content-Type': 'application/json', Accept: 'text/event-stream', ...this.buildAuthHeaders(token) },
            body: JSON.stringify(chatRequest(question, chatId)),
            signal: request.signal,
          }),
        ),
        switchMap(answerOf),
        switchMap((answer) => answer),
        timeout({ each: SILENCE_MILLIS }),
        finalize(() => request.abort()),
      );
    });
  }

  /** Asks the same question, but returns the answer in one piece. */
  search(question: string, chatId: string | null): Observable<ChatReply> {
    return this.post<ChatReply>('chat', chatRequest(question, chatId));
  }

  addFeedback(chatId: string, helpful: boolean): Observable<unknown> {
    return this.post('feedback', { chat_id: chatId, helpful });
  }

  buildAuthHeaders(token?: string | null): Record<string, string> {
    return token ? { Authorization: `Bearer ${token}` } : {};
  }

  private post<T>(path: string, body: object) {
    return this.token().pipe(
      switchMap((token) =>
        this.http.post<T>(`${this.baseUrl}/${path}`, body, { headers: this.buildAuthHeaders(token), timeout: millisOf() }),
      ),
    );
  }

  private token() {
    return this.identity.getAuth0Token().pipe(take(1));
  }
}

const chatRequest = (message: string, chatId: string | null) => ({ message, ...(chatId && { chat_id: chatId }) });

/** On a phone, a plugin may have replaced the web view's `fetch` by its own, which holds an answer back until it is complete. */
function fetchUnbuffered(url: string, options: RequestInit) {
  const { CapacitorWebFetch } = window as { CapacitorWebFetch?: typeof fetch };
  return CapacitorWebFetch ? CapacitorWebFetch(url, options) : fetch(url, options);
}

async function answerOf(response: Response): Promise<Observable<AiSearchStreamEvent>> {
  if (!response.ok) {
    const body: unknown = await response.json().catch(() => null);
    throw isErrorBody(body) ? new ChatError(body) : new Error(`HTTP ${response.status}: ${response.statusText}`);
  }
  if (response.headers.get('Content-Type')?.includes('application/json')) {
    const { message, chat_id } = (await response.json()) as ChatReply;
    return of({ accumulatedContent: message ?? '', chatId: chat_id ?? null, done: true });
  }
  if (!response.body) throw new Error('Response body is null');
  return readAnswer(response.body);
}
