import { NgTemplateOutlet } from '@angular/common';
import { afterRenderEffect, ChangeDetectionStrategy, Component, ElementRef, inject, linkedSignal, signal, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { filter, fromEvent } from 'rxjs';
import type { SkinnyBannerEntry } from '../../core/cms/cms-content';
import { SkinnyBannerService } from '../../core/cms/skinny-banner-service';
import { SkinnyBanner } from './skinny-banner';

/**
 * Shows the airline's current message above the page's content, if there is one and the traveller hasn't closed it. Nothing moves while the
 * page is open: a message that arrives late stands below the content, a new one takes exactly the old one's place, and one that ends leaves
 * its place empty, until the page is opened again. Screen readers read out whatever arrives while the page is open, wherever it stands.
 */
@Component({
  selector: 'app-skinny-banner-slot',
  imports: [NgTemplateOutlet, SkinnyBanner],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'grid grid-cols-1 gap-3' },
  template: `
    <ng-template #message>
      <div role="status" class="empty:absolute">
        @if (banners.showSkinnyBanner() && latest(); as banner) {
          <shared-skinny-banner
            animate.enter="arriving"
            appVersion
            [class.late]="isLate()"
            [class.invisible]="!banners.skinnyBannerData()"
            [style.height.px]="banner === first()?.banner ? null : first()?.height"
            [data]="banner"
            (closeBanner)="close()"
          />
        }
      </div>
    </ng-template>
    @if (!isLate()) {
      <ng-container [ngTemplateOutlet]="message" />
    }
    <ng-content />
    @if (isLate()) {
      <ng-container [ngTemplateOutlet]="message" />
    }
  `,
  styles: `
    /* A late message must fit into the room that the home page keeps for it. */
    .late {
      max-height: var(--notice-room, none);
    }

    .arriving {
      animation: arrive 0.4s;
    }

    @keyframes arrive {
      from {
        opacity: 0;
      }
    }
  `,
})
export class SkinnyBannerSlot {
  protected readonly banners = inject(SkinnyBannerService);

  protected readonly latest = linkedSignal<SkinnyBannerEntry | null, SkinnyBannerEntry | null>({
    source: this.banners.skinnyBannerData,
    computation: (current, previous) => current ?? previous?.value ?? null,
  });
  protected readonly isLate = signal(!this.isShown());
  private readonly drawn = viewChild(SkinnyBanner, { read: ElementRef<HTMLElement> });
  /** The first message of this visit, and its height. */
  protected readonly first = signal<{ banner: SkinnyBannerEntry; height: number } | undefined>(undefined);

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    // The event goes to the page around this slot, and doesn't bubble.
    fromEvent(document, 'ionViewWillEnter', { capture: true })
      .pipe(
        filter(({ target }) => (target as Node).contains(element)),
        takeUntilDestroyed(),
      )
      .subscribe(() => {
        this.latest.set(this.banners.skinnyBannerData());
        this.startOver();
      });
    afterRenderEffect(() => {
      const [banner, element] = [this.latest(), this.drawn()?.nativeElement as HTMLElement | undefined];
      if (banner && element?.offsetHeight && !this.first()) this.first.set({ banner, height: element.offsetHeight });
    });
  }

  protected close() {
    this.banners.closeSkinnyBanner();
    this.startOver();
  }

  /** Without a message, the content moves up, and the next message has no place above it any more. */
  private startOver() {
    this.isLate.set(!this.isShown());
    this.first.set(undefined);
  }

  private isShown() {
    return this.banners.showSkinnyBanner() && !!this.banners.skinnyBannerData();
  }
}
