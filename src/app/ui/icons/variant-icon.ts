import { computed, Directive, input } from '@angular/core';

interface Drawings {
  outline: string;
  solid?: string;
  mini: string;
  micro: string;
}

/**
 * An icon whose variant decides both drawing and size: "solid" is 24 px, "mini" 20 px and "micro" 16 px. Anything else is the outline at 24
 * px.
 */
@Directive({ host: { class: 'inline-flex flex-none', '[style.width.px]': 'box()', '[style.height.px]': 'box()' } })
export abstract class VariantIcon {
  protected abstract readonly drawings: Drawings;

  readonly variant = input('default');

  protected readonly box = computed(() => ({ mini: 20, micro: 16 })[this.variant()] ?? 24);
  protected readonly drawing = computed(
    () => (this.drawings as unknown as Record<string, string | undefined>)[this.variant()] ?? this.drawings.outline,
  );
}
