/*
 * Draws the Google logo from four separate shapes, each with its own fill. The variant decides
 * whether the fills are the brand's colours or the colour of the text.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** The logo in its four colours. "solid" uses the colour of the text. */
@Component({
  selector: 'shared-google-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex size-6' },
  template: `
    <svg viewBox="0 0 24 24" aria-hidden="true">
      @for (part of parts(); track part.shape) {
        <path [attr.d]="part.shape" [attr.fill]="part.color" />
      }
    </svg>
  `,
})
export class GoogleIcon {
  readonly variant = input('default');
  /**
   * Makes new objects for the solid variant, because all icons share the same drawing. Any variant
   * other than "solid" gets the four colours.
   */
  protected readonly parts = computed(() =>
    this.variant() === 'solid' ? drawing.map(({ shape }) => ({ shape, color: 'currentColor' })) : drawing,
  );
}

/**
 * The shapes must differ from one another, because the template tracks the paths by them. That way
 * a change of variant only recolours the existing paths.
 */
const drawing = [
  {
    color: '#4285f4',
    shape: 'M22.56 12.25c0-.78-.07-1.53-.2-2.25H12v4.26h5.92a5.06 5.06 0 0 1-2.2 3.32v2.76h3.56c2.09-1.92 3.28-4.74 3.28-8.09z',
  },
  {
    color: '#34a853',
    shape:
      'M12 23c2.97 0 5.46-.98 7.28-2.66l-3.57-2.76c-.98.66-2.23 1.06-3.71 1.06-2.86 0-5.29-1.93-6.16-4.53H2.18v2.84A11 11 0 0 0 12 23z',
  },
  { color: '#fbbc05', shape: 'M5.84 14.1a6.6 6.6 0 0 1 0-4.2V7.06H2.18a11 11 0 0 0 0 9.88l3.66-2.84z' },
  {
    color: '#ea4335',
    shape: 'M12 5.38c1.62 0 3.06.56 4.21 1.64l3.15-3.15A10.96 10.96 0 0 0 2.18 7.06L5.84 9.9C6.71 7.31 9.14 5.38 12 5.38z',
  },
];
