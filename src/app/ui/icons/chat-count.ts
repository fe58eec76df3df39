import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A badge with the number of unread chat messages, to be placed over the speech bubble. */
@Component({
  selector: 'shared-chat-count',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex size-5 items-center justify-center rounded-full bg-[#E71758] text-xs leading-4 font-bold text-white' },
  template: `{{ count() }}`,
})
export class ChatCount {
  readonly count = input(0);
}
