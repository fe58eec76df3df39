import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { correction, generate, mode } from 'lean-qr';

/** The width of the white margin around the code, in modules. Scanners need it to find the code. */
const EDGE = 4;

/** Draws a text as a QR code that fills the available width. */
@Component({
  selector: 'app-boarding-pass-code',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block bg-white forced-color-adjust-none' },
  template: `
    <svg class="block w-full" shape-rendering="crispEdges" role="img" aria-label="QR code" [attr.viewBox]="drawing().viewBox">
      <path fill="#000" [attr.d]="drawing().path" />
    </svg>
  `,
})
export class BoardingPassCode {
  readonly text = input.required<string>();

  protected readonly drawing = computed(() => {
    const code = generate(this.text(), {
      minCorrectionLevel: correction.M,
      maxCorrectionLevel: correction.M,
      // Names may contain any letter, and some scanners misread the library's other modes.
      modes: [mode.numeric, mode.alphaNumeric, mode.utf8],
    });
    const places = Array.from({ length: code.size }, (_, i) => i);
    const path = places.map((y) => places.map((x) => (code.get(x, y) ? `M${x} ${y}h1v1h-1z` : '')).join('')).join('');
    const width = code.size + 2 * EDGE;
    return { path, viewBox: `${-EDGE} ${-EDGE} ${width} ${width}` };
  });
}
