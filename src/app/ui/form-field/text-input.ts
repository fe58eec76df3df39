import { Directive } from '@angular/core';
import { AriaRequired } from './aria-required';
import { TextControl } from './text-control';

/** A text box of the design. */
@Directive({ selector: 'input[sharedInput]:not([type=checkbox]):not([type=radio])', hostDirectives: [AriaRequired] })
export class TextInput extends TextControl {}
