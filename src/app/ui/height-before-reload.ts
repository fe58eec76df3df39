import { ElementRef, inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { fromEvent } from 'rxjs';
import { readSession, removeSession, writeSession } from '../platform/storage/session-storage';

/**
 * The height in pixels that the calling component had when the page was reloaded, or null. Reserve it while the component is loading, so
 * that nothing below it moves when the content arrives.
 */
export function heightBeforeReload(name: string): number | null {
  const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  const key = `tavro-height-${name}` as const;
  const height = readSession<number>(key);
  // It only applies to the first page after the reload.
  removeSession(key);
  fromEvent(window, 'pagehide')
    .pipe(takeUntilDestroyed())
    .subscribe(() => element.offsetHeight && writeSession(key, element.offsetHeight));
  return height;
}
