import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import type { CardType } from '../../core/model/forms/card-types';
import { acceptedMarks } from './card-marks';

/** The accepted kinds of card beside a card number. Forms have one of these for phones and one for wide screens; each shows only there. */
@Component({
  selector: 'shared-accepted-cards',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex gap-1', '[class]': 'isMobile() ? "min-[62rem]:hidden" : "justify-end max-[61.99875rem]:hidden"' },
  template: `
    @for (mark of marks(); track mark.type) {
      <img class="h-5 rounded-[3px] outline-primary" [class.outline-2]="mark.type === cardType()" [src]="mark.image" [alt]="mark.title" />
    }
  `,
})
export class AcceptedCards {
  /** The kind of the card that is being typed. */
  readonly cardType = input<CardType | string | null>(null);
  readonly isMobile = input(false);
  readonly acceptedCards = input<readonly CardType[] | null>(null);

  protected readonly marks = computed(() => acceptedMarks(this.acceptedCards()));
}
