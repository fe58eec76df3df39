import type { ElementRef } from '@angular/core';
import { afterNextRender, ChangeDetectionStrategy, Component, DestroyRef, inject, input, output, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Turnstile } from './turnstile-script-loader';
import { TurnstileScriptLoader } from './turnstile-script-loader';

/** Proves that a person is at work. It shows itself only when it has to ask. */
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
  /** A run was asked for before the challenge stood. */
  private executePending = false;
  /** A token is good once: the next run needs a new challenge. */
  private solved = false;

  constructor() {
    afterNextRender(() => this.ensureRendered());
  }

  /** The outcome arrives as one of the outputs. */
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
