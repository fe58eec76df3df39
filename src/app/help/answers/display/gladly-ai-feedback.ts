/*
 * Lets travellers rate an answer and reports the rating once it has settled. Both layouts call
 * choose(), which writes to one BehaviorSubject. From there the value takes two paths: at once to
 * the pressed state of the buttons, and after a pause to the parent through feedbackChange.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { outputFromObservable, toSignal } from '@angular/core/rxjs-interop';
import { BehaviorSubject, debounceTime, distinctUntilChanged, skip } from 'rxjs';
import { ACCURACY_NOTE } from './accuracy-note';
import { ThumbUiIcon } from './thumb-ui-icon';
import { ThumbsDownIcon } from './thumbs-down-icon';
import { ThumbsUpIcon } from './thumbs-up-icon';

/** If travellers change their mind within this time, only the last choice is reported. */
const SETTLED_MILLIS = 500;

/** Asks whether an answer was useful. */
@Component({
  selector: 'shared-gladly-ai-feedback',
  imports: [ThumbUiIcon, ThumbsDownIcon, ThumbsUpIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (multiTurn()) {
      <div class="flex gap-1" role="group" aria-label="Was this response useful?">
        <button type="button" class="round" aria-label="Helpful" [attr.aria-pressed]="chosen() === true" (click)="choose(true)">
          <shared-thumbs-up-icon />
        </button>
        <button type="button" class="round" aria-label="Not helpful" [attr.aria-pressed]="chosen() === false" (click)="choose(false)">
          <shared-thumbs-down-icon />
        </button>
      </div>
    } @else {
      <div class="flex flex-wrap items-center gap-3" role="group" aria-labelledby="response-useful">
        <span id="response-useful" class="text-sm text-muted">Was this response useful?</span>
        <span class="flex gap-2">
          <button type="button" class="labelled" [attr.aria-pressed]="chosen() === true" (click)="choose(true)">
            <shared-thumb-ui-icon /> Yes
          </button>
          <button type="button" class="labelled" [attr.aria-pressed]="chosen() === false" (click)="choose(false)">
            <shared-thumb-ui-icon direction="down" /> No
          </button>
        </span>
      </div>
      <p class="mt-3 text-xs text-muted">{{ note }}</p>
      <hr class="mt-4 border-line" />
    }
  `,
  styleUrl: './gladly-ai-feedback.css',
})
export class GladlyAiFeedback {
  /**
   * Chooses the layout: icons alone in a conversation, or labelled buttons with the accuracy note
   * below.
   */
  readonly multiTurn = input(false);

  /** Whether the answer was helpful, or null if nothing is chosen. */
  private readonly feedback = new BehaviorSubject<boolean | null>(null);
  /**
   * The subject replays its initial null to a new subscriber, and skip(1) keeps that from being
   * reported as a choice. The comparison comes after the pause, so it is made with the last
   * reported value: Yes, a pause, then No and Yes quickly reports true just once. A choice still
   * waiting when the component is destroyed is not reported.
   */
  readonly feedbackChange = outputFromObservable(this.feedback.pipe(skip(1), debounceTime(SETTLED_MILLIS), distinctUntilChanged()));

  /**
   * A BehaviorSubject has a value on subscription, which requireSync demands. The buttons
   * therefore never see undefined.
   */
  protected readonly chosen = toSignal(this.feedback, { requireSync: true });
  protected readonly note = ACCURACY_NOTE;

  /** Choosing the same again removes the choice. */
  protected choose(helpful: boolean) {
    // With true chosen, pressing Yes again gives null, while pressing No gives false.
    this.feedback.next(this.feedback.value === helpful ? null : helpful);
  }
}
