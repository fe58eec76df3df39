import type { Signal } from '@angular/core';
import { computed, DestroyRef, inject, Injectable, signal } from '@angular/core';

/** Knows whether any button inside a dialog is loading, even one in a child component. The dialog provides it. */
@Injectable()
export class LoadingButtons {
  private readonly buttons = signal<readonly Signal<boolean>[]>([]);
  readonly isAnyLoading = computed(() => this.buttons().some((isLoading) => isLoading()));

  /** Called by each button when it is created. */
  add(isLoading: Signal<boolean>) {
    this.buttons.update((buttons) => [...buttons, isLoading]);
    inject(DestroyRef).onDestroy(() => this.buttons.update((buttons) => buttons.filter((each) => each !== isLoading)));
  }
}
