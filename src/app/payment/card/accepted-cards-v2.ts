/*
 * Draws one image for each accepted mark and compares its type with the card type from the parent.
 * While that type is empty, no mark is outlined or dimmed. Once it is set, the matching mark gets
 * an outline and the others fade; a type that isn't in the row fades all of them.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { CardType } from '../../core/model/forms/card-types';
import { acceptedMarks } from './card-marks';

/** The accepted kinds of card, with the one that is being typed highlighted. */
@Component({
  selector: 'shared-accepted-cards-v2',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'flex items-center large-letters:flex-wrap large-letters:justify-end',
    role: 'group',
    title: 'Credit Cards We Accept',
    'aria-label': 'Credit Cards We Accept',
    '[class]': 'small() ? "gap-1 max-[21.5rem]:gap-0.5" : "gap-2"',
  },
  template: `
    @for (mark of marks(); track mark.type) {
      <img
        [class]="small() ? 'h-4 rounded-[3px]' : 'h-7 rounded-md'"
        [class.shadow-sm]="shadow() && mark.type !== ownCard"
        [class.shadow-md]="shadow() && mark.type === ownCard"
        [class.outline-2]="mark.type === cardType()"
        [class.outline-primary]="mark.type === cardType()"
        [class.opacity-40]="cardType() && mark.type !== cardType()"
        [src]="mark.image"
        [alt]="mark.title"
      />
    }
  `,
})
export class AcceptedCardsV2 {
  readonly cardType = input<CardType | string | null>();
  readonly acceptedCards = input<readonly CardType[] | null>();
  readonly small = input(false);
  readonly shadow = input(true);

  /**
   * With shadows on, this mark has a stronger one than the others, whether or not it is being
   * typed.
   */
  protected readonly ownCard = CardType.Barclays;
  /**
   * Depends on the accepted cards alone, so the list isn't built again when the typed card type
   * changes.
   */
  protected readonly marks = computed(() => acceptedMarks(this.acceptedCards()));
}
