import { ChangeDetectionStrategy, Component } from '@angular/core';

const COLUMNS = [
  ['bos', 'den', 'aus', 'sea'],
  ['mia', 'dca', 'ord', 'las', 'san'],
  ['phx', 'atl', 'pdx', 'msp'],
];
const STRIP = ['bos', 'mia', 'phx', 'den', 'dca', 'atl', 'aus', 'ord', 'pdx', 'sea', 'las', 'msp', 'san'];

const pictureOf = (code: string) => `assets/images/${code}_postcard.svg`;

/** Postcards of possible destinations. They scroll by on a phone and are arranged in three columns on a wide screen. */
@Component({
  selector: 'app-postcards',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block min-w-0', 'aria-hidden': 'true' },
  template: `
    <div class="strip">
      <div class="passing">
        @for (picture of strip; track $index) {
          <img [src]="picture" alt="" />
        }
      </div>
    </div>
    <div class="columns">
      @for (column of columns; track $index) {
        <div>
          @for (picture of column; track picture) {
            <img [src]="picture" alt="" loading="lazy" />
          }
        </div>
      }
    </div>
  `,
  styleUrl: './postcards.css',
})
export class Postcards {
  /** Contains the pictures twice, so that the animation can repeat without a gap. */
  protected readonly strip = [...STRIP, ...STRIP].map(pictureOf);
  protected readonly columns = COLUMNS.map((codes) => codes.map(pictureOf));
}
