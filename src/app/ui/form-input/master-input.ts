import { afterNextRender, booleanAttribute, ChangeDetectionStrategy, Component, ElementRef, inject, input, signal } from '@angular/core';
import { ExclamationCircleIcon } from '../icons/exclamation-circle-icon';

/** A frame around a page's own text input, with room for dropdowns, icons and texts on both sides. The page writes its messages. */
@Component({
  selector: 'shared-master-input',
  imports: [ExclamationCircleIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './master-input.html',
})
export class MasterInput {
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly labelText = input('');
  readonly cornerHint = input('');
  readonly leadingIcon = input('');
  readonly leadingText = input('');
  readonly trailingText = input('');
  readonly trailingIcon = input('');
  readonly helpText = input('');

  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  /** The page gives its control an id; the label follows it. */
  protected readonly controlId = signal('');

  constructor() {
    afterNextRender(() => this.controlId.set(this.control()?.id ?? ''));
  }

  focusInput() {
    this.control()?.focus();
  }

  private control() {
    return this.element.querySelector<HTMLElement>('.kit-field-slot :is(input, button)');
  }
}
