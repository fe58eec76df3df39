import type { AbstractControl } from '@angular/forms';
import { FormGroup } from '@angular/forms';
import { Subject } from 'rxjs';

/** A form that tells when a part of it has arrived. */
export class ControlAddedFormGroup extends FormGroup<Record<string, AbstractControl>> {
  private readonly controlAdded = new Subject<string>();
  /** The names of the parts, each once it is there. */
  readonly controlAdded$ = this.controlAdded.asObservable();

  override addControl(name: string, control: AbstractControl, options?: { emitEvent?: boolean }) {
    super.addControl(name, control, options);
    this.controlAdded.next(name);
  }
}
