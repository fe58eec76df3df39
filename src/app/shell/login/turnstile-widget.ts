import type { ElementRef } from '@angular/core';
import { afterNextRender, ChangeDetectionStrategy, Component, DestroyRef, inject, input, output, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Turnstile } from './turnstile-script-loader';
import { TurnstileScriptLoader } from './turnstile-script-loader';

/** Checks that the visitor is a person. Only visible if it has to ask something. */
@Component({
  selector: 'shared-turnstile-widget',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `<div #container></div>`,
})
export class TurnstileWidget {
  private readonly loader = inject(TurnstileScriptLoader);
  private readonly destroyRef = inject(DestroyRef);

  readonly siteKey = input.required<string>();
  readonly verified = output<string>();
  readonly expired = output();
  readonly errored = output();

  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');

  private api: Turnstile | null = null;
  private widgetId: string | null = null;
  private loading = false;
  /** Whether a run was requested before the challenge was ready. */
  private executePending = false;
  /** Whether the challenge has been solved. Its token works only once, so the next run needs a new challenge. */
  private solved = false;

  constructor() {
    afterNextRender(() => this.ensureRendered());
  }

  /** Runs the check. The result arrives through one of the outputs. */
  execute() {
    if (!this.api || this.widgetId === null) {
      this.executePending = true;
      this.ensureRendered();
      return;
    }
    if (this.solved) this.reset();
    this.api.execute(this.widgetId);
  }

  reset() {
    this.solved = false;
    if (this.widgetId !== null) this.api?.reset(this.widgetId);
  }

  remove() {
    if (this.widgetId !== null) this.api?.remove(this.widgetId);
  }

  private ensureRendered() {
    if (this.api || this.loading) return;
    this.loading = true;
    this.loader
      .load()
      .pipe(takeUntilDestroyed(this.destroyRef))
      .subscribe({
        next: (api) => this.render(api),
        error: () => {
          this.loading = false;
          this.executePending = false;
          this.errored.emit();
        },
      });
  }

  private render(api: Turnstile) {
    this.loading = false;
    this.api = api;
    this.widgetId = api.render(this.container().nativeElement, {
      sitekey: this.siteKey(),
      theme: 'auto',
      appearance: 'execute',
      execution: 'execute',
      size: 'flexible',
      callback: (token) => {
        this.solved = true;
        this.verified.emit(token);
      },
      'expired-callback': () => {
        this.solved = false;
        this.expired.emit();
      },
      'error-callback': () => this.errored.emit(),
    });
    this.destroyRef.onDestroy(() => this.remove());
    if (!this.executePending) return;
    this.executePending = false;
    this.execute();
  }
}
