import { Directive } from '@angular/core';

/** Marks a button of a dialog's action row. */
@Directive({ selector: '[sharedModalAction]', host: { class: 'max-h-13 min-h-11 w-full sm:flex-1' } })
export class ModalAction {}
