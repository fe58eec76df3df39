import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** A heading with the hotel's text below it, or nothing if the hotel gives no text. */
@Component({
  selector: 'app-stay-note',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block empty:hidden' },
  template: `
    @if (text() || html() || list()?.length) {
      @if (heading()) {
        <h3>{{ heading() }}</h3>
      }
      @if (html()) {
        <div
          class="mt-1 wrap-anywhere [&_li]:mt-1 [&_ol]:list-decimal [&_ol]:pl-5 [&_p]:mt-1 [&_ul]:list-disc [&_ul]:pl-5"
          [innerHTML]="html()"
        ></div>
      } @else if (text()) {
        <p class="mt-1">{{ text() }}</p>
      } @else {
        <ul class="mt-1 list-disc space-y-1 pl-5">
          @for (entry of list(); track entry) {
            <li>{{ entry }}</li>
          }
        </ul>
      }
    }
  `,
})
export class StayNote {
  readonly heading = input('');
  readonly text = input<string | null>();
  /** The partner's markup. The framework removes anything that could run. */
  readonly html = input<string | null>();
  readonly list = input<readonly string[] | null>();
}
