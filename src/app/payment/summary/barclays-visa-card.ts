/*
 * Draws a credit card as an inline SVG that scales to the size given by its inputs. The tile
 * pattern is computed once, when the module loads, and shared by all instances; only the id
 * differs between them. The template paints in order: the tiles, a fade that darkens the lower
 * right corner, then the lettering and the chip on top.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';

const colors = ['#C1DDFF', '#1F74DF', '#FF527B', '#FFD4AA'];

/** Six staggered rows of upright tiles, which extend past the card's edges. */
const tiles = Array.from({ length: 36 }, (_, i) => {
  const [row, column] = [Math.floor(i / 6), i % 6];
  // One column to the right moves one colour on, and one row down moves one back. Tile 0 gets
  // index 1; the remainder stays within 0 to 3, so the lookup can't miss.
  const color = colors[(row * 3 + column * 5 + 1) % colors.length]!;
  const isFilled = color === '#FF527B' && row % 2 === 0;
  // Odd rows shift by 21, half the column step of 42. Tile 13 is row 2, column 1, so it sits at x
  // 278, y 104. The last column ends at 480, beyond the card's edge at 451.5, and the clip path
  // cuts it off.
  return { x: 236 + column * 42 + (row % 2) * 21, y: -2 + row * 53, color, isFilled, hasCheck: [3, 13, 20, 26].includes(i) };
});

/**
 * Counts up with each instance and never down, so an id isn't reused after a card is destroyed.
 */
let cards = 0;

/** The airline's credit card. */
@Component({
  selector: 'shared-ui-barclays-visa-card',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-flex flex-none' },
  template: `
    <svg viewBox="0 0 470 308" role="img" aria-label="Tavro credit card" [attr.width]="width()" [attr.height]="height()">
      <defs>
        <clipPath [id]="id"><rect x="18.5" y="14" width="433" height="271" rx="7.5" /></clipPath>
        <linearGradient [id]="id + '-fade'">
          <stop stop-color="#002859" stop-opacity="0" />
          <stop offset=".35" stop-color="#002859" />
        </linearGradient>
        <linearGradient y2="1" [id]="id + '-chip'">
          <stop stop-color="#f1f3f5" />
          <stop offset="1" stop-color="#a9b2bc" />
        </linearGradient>
      </defs>
      <rect x="18.5" y="14" width="433" height="271" rx="7.5" fill="#002859" style="filter: drop-shadow(0 4.5px 9px rgb(0 0 0 / 20%))" />
      <g [attr.clip-path]="'url(#' + id + ')'">
        @for (tile of tiles; track $index) {
          <rect
            width="34"
            height="47"
            rx="9"
            stroke-width="2"
            [attr.x]="tile.x"
            [attr.y]="tile.y"
            [attr.stroke]="tile.color"
            [attr.fill]="tile.isFilled ? tile.color : 'none'"
          />
          @if (tile.hasCheck) {
            <path
              d="m9 24 6 6 11-13"
              fill="none"
              stroke="#1F74DF"
              stroke-width="4"
              stroke-linecap="round"
              stroke-linejoin="round"
              [attr.transform]="'translate(' + tile.x + ' ' + tile.y + ')'"
            />
          }
        }
        <path d="M250 205h202v80H250z" [attr.fill]="'url(#' + id + '-fade)'" />
        <g fill="#fff" font-family="Poppins, sans-serif" font-weight="600">
          <text x="44" y="68" font-size="38">tavro</text>
          <text x="428" y="248" font-size="42" font-style="italic" text-anchor="end">VISA</text>
          <text x="428" y="268" font-size="15" text-anchor="end">Signature</text>
        </g>
        <g stroke="#8a929b" [attr.fill]="'url(#' + id + '-chip)'">
          <rect x="48" y="118" width="56" height="43" rx="7" />
          <path fill="none" d="M48 132h18v15H48M104 132H86v15h18M66 118v43M86 118v43" />
        </g>
      </g>
    </svg>
  `,
})
export class BarclaysVisaCard {
  /**
   * Sizes in another ratio than 470 to 308 don't distort the drawing: at 250 by 150 it is about
   * 229 wide and centred.
   */
  readonly width = input(250);
  readonly height = input(150);

  /** Unique, because pages stay in the document after the traveller leaves them, and colours can't be taken from a hidden drawing. */
  protected readonly id = `tavro-card-${cards++}`;
  protected readonly tiles = tiles;
}
