import { inject, Injectable } from '@angular/core';
import type { Observable } from 'rxjs';
import { defer } from 'rxjs';
import { KVQ_CONFIG } from '../../core/config/config-tokens';

/** The settings and callbacks of one challenge. */
export interface TurnstileOptions {
  sitekey: string;
  theme: 'auto';
  appearance: 'execute';
  execution: 'execute';
  size: 'flexible';
  callback: (token: string) => void;
  'expired-callback': () => void;
  'error-callback': () => void;
}

/** The API that the bot check's script adds to the window. */
export interface Turnstile {
  /** Returns the challenge's id for the other calls. */
  render(container: HTMLElement, options: TurnstileOptions): string;
  execute(widgetId: string): void;
  reset(widgetId: string): void;
  remove(widgetId: string): void;
}

const onWindow = () => (globalThis as { turnstile?: Turnstile }).turnstile;

/** Loads the bot check's script, once for all callers. */
@Injectable({ providedIn: 'root' })
export class TurnstileScriptLoader {
  private readonly address = inject(KVQ_CONFIG).turnstileScript;
  private api?: Promise<Turnstile>;

  /** After a failure, the next call tries again. */
  load(): Observable<Turnstile> {
    return defer(() => {
      this.api ??= this.fetchApi().catch((error: unknown) => {
        this.api = undefined;
        throw error;
      });
      return this.api;
    });
  }

  private async fetchApi() {
    if (!onWindow()) await this.loadScript();
    const api = onWindow();
    if (!api) throw new Error('Turnstile script loaded but window.turnstile is missing');
    return api;
  }

  private loadScript() {
    const script = document.createElement('script');
    const loaded = new Promise<void>((resolve, reject) => {
      script.onload = () => resolve();
      script.onerror = () => reject(new Error('Failed to load Turnstile script'));
    });
    Object.assign(script, { src: `${this.address}?render=explicit`, async: true, defer: true });
    document.head.append(script);
    return loaded;
  }
}
