/*
 * Follows the summary of a long form from before the submit until some answers are corrected.
 * Submitting touches all controls, the fields then mark their inputs as wrong, and the summary
 * reads those marks from the page. Because this takes timers and observer callbacks, the
 * expectations after the submit are polled with `vi.waitFor`.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, FormGroup, ReactiveFormsModule, Validators } from '@angular/forms';
import { shownText } from '../../../testing/shown-text';
import { FieldLabel } from './field-label';
import { FormField } from './form-field';
import { MistakeSummary } from './mistake-summary';
import { TextInput } from './text-input';

const text = (value: string) => new FormControl(value, Validators.required);

/**
 * The heading of each section gives its links their name, such as "Guest 1". The group of
 * checkboxes has no form control and counts as a mistake through `data-mistake` alone.
 */
@Component({
  imports: [FieldLabel, FormField, MistakeSummary, ReactiveFormsModule, TextInput],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <form [formGroup]="form" (ngSubmit)="form.markAllAsTouched()">
      <app-mistake-summary />
      @for (guest of guests; track guest) {
        <section [formGroupName]="guest" [attr.aria-labelledby]="'title-' + guest">
          <h2 [id]="'title-' + guest">Guest {{ guest }}</h2>
          @for (name of ['First Name', 'Last Name']; track name) {
            <shared-form-field>
              <label sharedLabel indicator="required">{{ name }}</label>
              <input sharedInput [formControlName]="name" />
            </shared-form-field>
          }
          @if (unanswered() === guest) {
            <div role="group" aria-label="Mobility Support" data-mistake><input type="checkbox" /><input type="checkbox" /></div>
          }
        </section>
      }
    </form>
  `,
})
class Page {
  protected readonly guests = ['1', '2', '3'];
  /** The guest whose group of boxes lacks an answer. */
  readonly unanswered = signal('');
  /**
   * Guest 2 is complete and so must not appear in the list.
   */
  readonly form = new FormGroup({
    1: new FormGroup({ 'First Name': text('Maya'), 'Last Name': text('') }),
    2: new FormGroup({ 'First Name': text('Noah'), 'Last Name': text('Kline') }),
    3: new FormGroup({ 'First Name': text(''), 'Last Name': text('') }),
  });
}

it('lists what is missing once the form is submitted, leads there, and drops what has been filled in', async () => {
  const fixture = TestBed.createComponent(Page);
  const element = fixture.nativeElement as HTMLElement;
  document.body.append(element);
  await fixture.whenStable();
  const summary = element.querySelector('app-mistake-summary')!;
  // Queries anew on each call, because the list changes between the checks.
  const links = () => [...summary.querySelectorAll('button')].map(shownText);
  const { form } = fixture.componentInstance;

  // This already marks the empty last name of guest 1 as wrong, but the summary starts reading
  // only at `ngSubmit`.
  form.controls[1].markAllAsTouched();
  await fixture.whenStable();
  expect(links(), 'before the form is submitted').toEqual([]);
  element.querySelector('form')!.dispatchEvent(new Event('submit'));
  await vi.waitFor(() => expect(links()).toEqual(['Guest 1: Last Name', 'Guest 3: First Name, Last Name']));

  // Each guest has two inputs and no checkboxes are drawn yet, so index 4 is the first name of
  // guest 3.
  const [, , , , firstName] = element.querySelectorAll('input');
  firstName!.scrollIntoView = vi.fn();
  summary.querySelectorAll('button')[1]!.click();
  await vi.waitFor(() => expect(document.activeElement).toBe(firstName));

  form.controls[3].controls['First Name'].setValue('Lily');
  form.controls[1].controls['Last Name'].setValue('Kline');
  // Guest 1 gets a new mistake as the old one goes, so its link stays with another text. This also
  // covers an element that is added after the submit.
  fixture.componentInstance.unanswered.set('1');
  await vi.waitFor(() => expect(links()).toEqual(['Guest 1: Mobility Support', 'Guest 3: Last Name']));
});
