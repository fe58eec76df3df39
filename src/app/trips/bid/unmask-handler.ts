import { Directive, inject, input } from '@angular/core';
import { NgControl } from '@angular/forms';
import { MaskitoDirective } from '@maskito/angular';
import { maskitoTransform } from '@maskito/core';

/** Lets the form contain another value than the text in a masked field, such as 1000 for "1,000". */
@Directive({ selector: 'input[sharedUnmaskHandler]' })
export class UnmaskHandler {
  private readonly mask = inject(MaskitoDirective, { self: true, optional: true });

  readonly sharedUnmaskHandler = input.required<(text: string) => unknown>();
  readonly maskHandler = input((value: string | number | null): unknown => {
    const options = this.mask?.options();
    return options ? maskitoTransform(String(value ?? ''), options) : value;
  });

  constructor() {
    const accessor = inject(NgControl, { self: true }).valueAccessor!;
    const [write, register] = [accessor.writeValue.bind(accessor), accessor.registerOnChange.bind(accessor)];
    // Replaced in time, because the form control connects to the accessor only after this constructor.
    accessor.writeValue = (value: string | number | null) => write(this.maskHandler()(value));
    accessor.registerOnChange = (tell: (value: unknown) => void) => register((text: string) => tell(this.sharedUnmaskHandler()(text)));
  }
}
