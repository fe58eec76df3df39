import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { failWithoutAnswer } from '../../core/api/answer-limit';
import { StoreService } from '../../core/state/store-service';

/** Replaces parts of a client's request. Where a field is missing, the client keeps its own. */
export interface RequestAdaptation {
  url?: string;
  headers?: Record<string, string>;
  content?: string;
}

/** Can change each request just before it is sent. `content` is the body as JSON. */
export interface RequestSession {
  manipulateRequest(
    url: string,
    method: string,
    headers: Record<string, string>,
    content?: string,
  ): RequestAdaptation | Promise<RequestAdaptation>;
}

/** Ties travel-commerce requests to the session of the reservation system, which contains the flights. */
@Injectable({ providedIn: 'root' })
export class TravelCommerceSessionService implements RequestSession {
  private readonly store = inject(StoreService);

  /** Waits for the first session, but not forever. */
  async manipulateRequest(_url: string, _method: string, headers: Record<string, string>): Promise<RequestAdaptation> {
    const { token } = await firstValueFrom(this.store.token$.pipe(failWithoutAnswer()));
    return { headers: { ...headers, Authorization: token } };
  }
}
