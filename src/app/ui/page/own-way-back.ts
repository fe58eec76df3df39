import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Platform } from '@ionic/angular/platform';
import { Observable, switchMap, takeUntil } from 'rxjs';
import { BackPriority } from '../modal/back-priority';
import { pageVisits } from './page-visits';

/** While the page is shown, the phone's back button does the same as the page's own, instead of returning to the previous page. */
export function ownWayBack(goBack: () => void) {
  const { entered$, left$ } = pageVisits();
  const { backButton } = inject(Platform);
  const pressed$ = new Observable<void>((press) => backButton.subscribeWithPriority(BackPriority.OwnWays, () => press.next()));
  entered$
    .pipe(
      switchMap(() => pressed$.pipe(takeUntil(left$))),
      takeUntilDestroyed(),
    )
    .subscribe(goBack);
}
