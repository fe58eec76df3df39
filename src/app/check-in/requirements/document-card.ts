/*
 * Shows a requirement either open, with its text, links and button, or collapsed to a single
 * button. Whether it is acknowledged comes from the `card` input, while whether it is open is the
 * component's own state, first derived from that input. Acknowledging tells the parent the item
 * key and collapses the card at once, without waiting for the input to change. Each switch
 * replaces the pressed button by another, so the focus is moved after rendering.
 */
import { NgTemplateOutlet } from '@angular/common';
import type { ElementRef } from '@angular/core';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  inject,
  Injector,
  input,
  linkedSignal,
  output,
  viewChild,
} from '@angular/core';
import { ButtonsSecondary } from '../../ui/buttons/buttons-secondary';
import { Hyperlink } from '../../ui/buttons/hyperlink';
import { ArrowTopRightOnSquareIcon } from '../../ui/icons/arrow-top-right-on-square-icon';
import { CheckCircleSolid } from '../../ui/icons/check-circle-solid';
import type { RequirementCard } from './requirement-cards';
import { urlHost } from './requirement-cards';
import { TravelerBadge } from './traveler-badge';

/** One requirement of the destination. It collapses once acknowledged, and can be opened again. */
@Component({
  selector: 'shared-document-card',
  imports: [ArrowTopRightOnSquareIcon, ButtonsSecondary, CheckCircleSolid, Hyperlink, NgTemplateOutlet, TravelerBadge],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (isExpanded()) {
      <section class="card flex flex-col gap-3" [attr.aria-labelledby]="titleId">
        <div class="flex items-start justify-between gap-3">
          <h2 class="min-w-0 text-base leading-6" [id]="titleId">{{ card().headline }}</h2>
          @if (card().isAcknowledged) {
            <ng-container [ngTemplateOutlet]="done" />
          }
        </div>
        <shared-traveler-badge [travelers]="card().travelers" [showBadge]="card().showBadge" />
        <p class="text-sm whitespace-pre-line">{{ card().description }}</p>
        @for (link of card().links ?? []; track $index) {
          <a
            sharedHyperlink
            class="inline-flex min-h-6 items-center gap-1 self-start text-sm break-all"
            target="_blank"
            rel="noopener noreferrer"
            [href]="link"
            >{{ urlHost(link) }}<shared-arrow-top-right-on-square-icon variant="mini" /><span class="sr-only"
              >(opens in a new window)</span
            ></a
          >
        }
        <button
          #action
          type="button"
          sharedButtonsSecondary
          class="mt-1 w-full"
          [attr.aria-describedby]="titleId"
          (click)="card().isAcknowledged ? toggleExpanded() : onAcknowledge()"
        >
          {{ card().isAcknowledged ? 'Collapse' : 'I Understand' }}
        </button>
      </section>
    } @else {
      <button
        #action
        type="button"
        class="card flex min-h-14 w-full items-center justify-between gap-3 text-start"
        aria-expanded="false"
        (click)="toggleExpanded()"
      >
        <span class="font-heading font-semibold text-ink-navy">{{ card().headline }}</span>
        <ng-container [ngTemplateOutlet]="done" />
      </button>
    }
    <ng-template #done>
      <span class="flex shrink-0 items-center gap-1 text-sm font-semibold text-success">
        <shared-check-circle-solid class="size-5" />Acknowledged
      </span>
    </ng-template>
  `,
})
export class DocumentCard {
  /**
   * Kept for `afterNextRender`, which needs an injection context, and a click handler doesn't run
   * in one.
   */
  private readonly injector = inject(Injector);

  readonly card = input.required<RequirementCard>();

  readonly acknowledge = output<string>();

  /**
   * Both branches call their button `#action` and only one branch is rendered at a time, so this
   * finds whichever button is present.
   */
  private readonly action = viewChild<ElementRef<HTMLElement>>('action');

  /**
   * Starts open for a card still to be acknowledged and closed for one that already is. Being
   * writable, it lets a toggle override that until the value is derived from the card again.
   */
  protected readonly isExpanded = linkedSignal({
    source: () => this.card().itemKey,
    computation: () => !this.card().isAcknowledged,
  });
  protected readonly titleId = `document-card-${count++}`;
  /**
   * A template reaches only members of its class, so the imported function needs a field.
   */
  protected readonly urlHost = urlHost;

  /**
   * Called only while the card is unacknowledged; afterwards the same button just collapses it.
   * The collapsed form shows "Acknowledged" without looking at `isAcknowledged`, so an
   * unacknowledged card must not be collapsed in any other way.
   */
  protected onAcknowledge() {
    this.acknowledge.emit(this.card().itemKey);
    this.toggleExpanded();
  }

  protected toggleExpanded() {
    this.isExpanded.update((isExpanded) => !isExpanded);
    // The pressed button is gone, and the focus would be lost with it.
    afterNextRender(() => this.action()?.nativeElement.focus(), { injector: this.injector });
  }
}

/**
 * Shared by all cards, since the ids that the ARIA attributes refer to must be unique in the page:
 * the first card gets `document-card-0`, the next `document-card-1`.
 */
let count = 0;
