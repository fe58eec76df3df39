import type { Signal } from '@angular/core';
import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { IonContent } from '@ionic/angular/ion-content';
import { filter } from 'rxjs';
import type { BarTab } from '../../core/navigation/tabs';
import { TabsService } from '../../core/navigation/tabs-service';

/** Scrolls a tab's first page up when the traveller presses the tab again. Call it while the page is being created. */
export function scrollUpWithTab(tab: BarTab, content: Signal<IonContent | undefined>) {
  inject(TabsService)
    .tabThatShouldScrollTop$.pipe(
      filter((pressed) => pressed === tab),
      takeUntilDestroyed(),
    )
    // The press that opened this page can arrive before the page is rendered.
    .subscribe(() => void content()?.scrollToTop(300));
}
