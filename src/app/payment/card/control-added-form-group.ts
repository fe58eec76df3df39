import type { AbstractControl } from '@angular/forms';
import { FormGroup } from '@angular/forms';
import { Subject } from 'rxjs';

/** A form group that reports when a part has been added. */
export class ControlAddedFormGroup extends FormGroup<Record<string, AbstractControl>> {
  private readonly controlAdded = new Subject<string>();
  /** Emits the name of each part as it is added. */
  readonly controlAdded$ = this.controlAdded.asObservable();

  override addControl(name: string, control: AbstractControl, options?: { emitEvent?: boolean }) {
    super.addControl(name, control, options);
    this.controlAdded.next(name);
  }
}
