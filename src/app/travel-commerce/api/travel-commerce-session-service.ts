import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { failWithoutAnswer } from '../../core/api/answer-limit';
import { StoreService } from '../../core/state/store-service';

/** What a client uses in the place of its own; it keeps its own where a field is missing. */
export interface RequestAdaptation {
  url?: string;
  headers?: Record<string, string>;
  content?: string;
}

/** Has the last word on each request before it goes out. `content` is its body as JSON. */
export interface RequestSession {
  manipulateRequest(
    url: string,
    method: string,
    headers: Record<string, string>,
    content?: string,
  ): RequestAdaptation | Promise<RequestAdaptation>;
}

/** Ties travel-commerce requests to the session of the reservation system, which holds the flights. */
@Injectable({ providedIn: 'root' })
export class TravelCommerceSessionService implements RequestSession {
  private readonly store = inject(StoreService);

  /** Waits for the first session, but not for ever. */
  async manipulateRequest(_url: string, _method: string, headers: Record<string, string>): Promise<RequestAdaptation> {
    const { token } = await firstValueFrom(this.store.token$.pipe(failWithoutAnswer()));
    return { headers: { ...headers, Authorization: token } };
  }
}
