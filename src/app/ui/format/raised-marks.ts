import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/** A text with its trademark signs raised. */
@Component({
  selector: 'app-raised-marks',
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `@for (part of parts(); track $index) {
    @if (part === '®') {
      <sup [textContent]="part"></sup>
    } @else {
      <span [textContent]="part"></span>
    }
  }`,
})
export class RaisedMarks {
  readonly text = input.required<string>();
  protected readonly parts = computed(() => this.text().split(/(®)/).filter(Boolean));
}
