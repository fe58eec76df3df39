import { Directive } from '@angular/core';

/** Marks the small grey text below a dialog's buttons. */
@Directive({ selector: '[sharedModalHelper]', host: { class: 'text-sm text-muted' } })
export class ModalHelper {}
