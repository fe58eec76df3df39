import { Location } from '@angular/common';
import { inject, Injectable } from '@angular/core';
import { EventType, Router } from '@angular/router';
import { firstValueFrom, map, filter } from 'rxjs';
import { Flows } from '../../core/model/booking/booking-codes';
import type { FlowStep } from '../../core/navigation/flow';
import { flowOf } from '../../core/navigation/flow';
import { PageHistory } from '../header/page-history';

/** Opens the page that comes after the current one, once the current one is saved. */
@Injectable({ providedIn: 'root' })
export class FlowNavigation {
  private readonly router = inject(Router);
  private readonly location = inject(Location);
  private readonly history = inject(PageHistory);

  /**
   * If the traveller came from the next page to edit something, this goes back to it in the history. Otherwise each edit would leave two
   * more pages to go back through. A page that `isSkipped` doesn't stay in the history.
   */
  open({ route, keepQuery }: Exclude<FlowStep, string>, { isSkipped = false } = {}): Promise<boolean> {
    const isEdit = flowOf(this.router.url) === Flows.QuickEdit;
    const steps = this.history.stepsBackTo(route);
    // The traveller may have edited several pages one after another, such as extras and hotels.
    if (steps === 1 || (isEdit && steps)) return this.goBack(steps);
    return this.router.navigate([route], {
      queryParamsHandling: keepQuery ? 'preserve' : 'replace',
      // After a reload, the app doesn't know the pages before this one, so an edited page is replaced.
      replaceUrl: isSkipped || isEdit,
    });
  }

  private goBack(steps: number): Promise<boolean> {
    const ends = [EventType.NavigationEnd, EventType.NavigationCancel, EventType.NavigationError, EventType.NavigationSkipped];
    const hasArrived = firstValueFrom(
      this.router.events.pipe(
        filter(({ type }) => ends.includes(type)),
        map(({ type }) => type === EventType.NavigationEnd),
      ),
    );
    this.location.historyGo(-steps);
    return hasArrived;
  }
}
