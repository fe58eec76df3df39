import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The plane from above, around the seat map that is put inside. */
@Component({
  selector: 'shared-plane-body',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `<div class="mx-auto w-full max-w-[388px] border-x-4 border-tint-strong bg-white px-8"><ng-content /></div>`,
})
export class PlaneBody {
  /** Without a seat map there is nothing to find one's way in. */
  readonly availableSeatMap = input(true, { transform: booleanAttribute });
  readonly equipment = input<string | null>();
  readonly isMobile = input(false, { transform: booleanAttribute });
  readonly displayOnly = input(false, { transform: booleanAttribute });
}
