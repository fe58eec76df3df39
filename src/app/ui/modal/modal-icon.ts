import { Directive } from '@angular/core';

/** Marks the picture above a dialog's title. */
@Directive({ selector: '[sharedModalIcon]', host: { class: 'mx-auto mb-2 size-10! shrink-0', 'aria-hidden': 'true' } })
export class ModalIcon {}
