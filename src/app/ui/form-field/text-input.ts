import { Directive } from '@angular/core';
import { AriaRequired } from './aria-required';
import { TextControl } from './text-control';

/** A text box in the app's design. */
@Directive({ selector: 'input[sharedInput]:not([type=checkbox]):not([type=radio])', hostDirectives: [AriaRequired] })
export class TextInput extends TextControl {}
