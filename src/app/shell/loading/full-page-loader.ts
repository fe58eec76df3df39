import { Location, NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, contentChild, inject, signal, TemplateRef } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Event as RouterEvent } from '@angular/router';
import { EventType, NavigationCancellationCode, Router } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { TabName } from '../../core/navigation/tab-name';
import { TABS } from '../../core/navigation/tabs';
import { TabsService } from '../../core/navigation/tabs-service';
import { StoreService } from '../../core/state/store-service';
import { dropFirstFrame } from '../../platform/loading/first-frame';
import type { LoadingError } from '../../platform/loading/full-page-loader-service';
import { FullPageLoaderService } from '../../platform/loading/full-page-loader-service';
import { failureMessage } from '../../platform/notifications/failure-message';
import { Spinner } from '../../ui/buttons/spinner';

/** The tab at whose root the traveller continues if one of its pages could not be loaded. */
const wayOutOf = (route: string) => ([TabName.MyTrips, TabName.Booking] as const).find((tab) => route.includes(tab)) ?? TabName.Home;

/** Removes all pages while something loads that they can't do without. They are created again afterwards. */
@Component({
  selector: 'booking-mobile-full-page-loader',
  imports: [NgTemplateOutlet, Spinner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (loading()) {
      <div class="flex h-full flex-col items-center justify-center gap-6 px-8" role="status">
        <img src="assets/images/tavro-light-transparent.svg" width="139" height="44" alt="Tavro Airways" />
        <shared-spinner color="medium" size="48" />
        <p class="text-center text-xl">{{ service.loadingText }}</p>
      </div>
    } @else {
      <ng-container [ngTemplateOutlet]="pages()" />
    }
  `,
})
export class FullPageLoader {
  protected readonly service = inject(FullPageLoaderService);
  private readonly tabs = inject(TabsService);
  private readonly store = inject(StoreService);
  private readonly message = failureMessage();
  private readonly router = inject(Router);
  private readonly location = inject(Location);

  protected readonly pages = contentChild.required(TemplateRef);
  protected readonly loading = signal(false);
  /** Whether the traveller has been led to an address whose parameters must stay. */
  private keepsParameters = false;

  constructor() {
    this.service.loading$.pipe(takeUntilDestroyed()).subscribe((loading) => {
      if (this.loading() && !loading && !this.keepsParameters) void this.dropParameters();
      this.keepsParameters = false;
      this.loading.set(loading);
      if (!loading) return;
      dropFirstFrame();
      this.message.close();
    });
    this.service.loadingError$.pipe(takeUntilDestroyed()).subscribe((error) => void this.leadOut(error));
  }

  /** Removes the parameters that started the load, so that they don't start it again. */
  private async dropParameters() {
    await this.pageHasOpened();
    await this.router.navigate([], { queryParams: {}, replaceUrl: true });
  }

  private async leadOut({ userMessage, route, address, isStepBefore }: LoadingError) {
    await this.pageHasOpened();
    const tab = route ? wayOutOf(route) : undefined;
    // Keep the current trip. Leaving it would ask the traveller first, and the loader would hide the question.
    const keepsTrip = tab === TabName.Booking && this.store.inProtectedFlow;
    if (address && !keepsTrip) {
      // Opening the address once more would make the traveller press Back twice.
      await (isStepBefore?.() ? this.goBack() : this.router.navigateByUrl(address, { replaceUrl: true }));
      this.keepsParameters = true;
    } else if (tab && !keepsTrip) {
      this.tabs.setClearFlags(true, [tab]);
      await this.router.navigateByUrl(TABS[tab].root);
    }
    this.service.loading = false;
    this.message.tell(userMessage);
  }

  private async goBack() {
    const arrival = this.nextArrival();
    this.location.back();
    await arrival;
  }

  /** A load can end before its page has opened. That page would then replace the one that the traveller is led to. */
  private async pageHasOpened() {
    if (this.router.currentNavigation()) await this.nextArrival();
  }

  private nextArrival() {
    return firstValueFrom(this.router.events.pipe(filter(isArrival)));
  }
}

/** Whether a navigation has arrived. If another one has replaced it, that one still has to arrive. */
const isArrival = (event: RouterEvent) =>
  event.type === EventType.NavigationCancel
    ? event.code === NavigationCancellationCode.GuardRejected
    : [EventType.NavigationEnd, EventType.NavigationError, EventType.NavigationSkipped].some((type) => type === event.type);
