import { HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { millisOf } from '../../core/api/answer-limit';

type Headers = Record<string, string>;

/**
 * Sends the requests of the travel-commerce clients through the app's own HTTP client, and so through its interceptors. Each request has a
 * time limit, so that a silent partner holds up neither the flights nor a traveller who leaves a booking.
 */
@Injectable({ providedIn: 'root' })
export class TravelCommerceHttpClient {
  private readonly http = inject(HttpClient);

  get<T>(url: string, headers: Headers): Promise<T> {
    return firstValueFrom(this.http.get<T>(url, { headers, timeout: millisOf() }));
  }

  post<T>(url: string, body: unknown, headers: Headers): Promise<T> {
    return firstValueFrom(this.http.post<T>(url, body, { headers, timeout: millisOf() }));
  }

  put<T>(url: string, body: unknown, headers: Headers): Promise<T> {
    return firstValueFrom(this.http.put<T>(url, body, { headers, timeout: millisOf() }));
  }

  patch<T>(url: string, body: unknown, headers: Headers): Promise<T> {
    return firstValueFrom(this.http.patch<T>(url, body, { headers, timeout: millisOf() }));
  }

  /** Never sends a body. */
  delete<T>(url: string, _body: unknown, headers: Headers): Promise<T> {
    return firstValueFrom(this.http.delete<T>(url, { headers, timeout: millisOf() }));
  }
}
