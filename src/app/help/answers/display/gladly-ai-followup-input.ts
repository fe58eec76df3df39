/*
 * Takes a further question, trims it and hands it to the parent, then empties the box for the next
 * one. The text and the fact that a search was tried are kept in separate signals, and the error
 * message depends on both.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { AnalyticsService } from '../../../platform/analytics/analytics-service';
import { XOutline } from '../../../ui/icons/x-outline';
import { TrackClick } from '../../../ui/track-click/track-click';
import { ACCURACY_NOTE } from './accuracy-note';
import { ArrowIcon } from './arrow-icon';

/** The box for further questions, at the bottom of the screen. */
@Component({
  selector: 'shared-gladly-ai-followup-input',
  imports: [ArrowIcon, TrackClick, XOutline],
  changeDetection: ChangeDetectionStrategy.OnPush,
  templateUrl: './gladly-ai-followup-input.html',
  styleUrls: ['../entry/question-box.css', './gladly-ai-followup-input.css'],
})
export class GladlyAiFollowupInput {
  private readonly analytics = inject(AnalyticsService);

  readonly placeholder = input('Ask a follow-up...');
  /** Ignores questions, for example while an answer arrives. The box and its button keep the keyboard focus. */
  readonly disabled = input(false);
  readonly searchQuestion = output<string>();

  protected readonly maxLength = 8000;
  protected readonly note = ACCURACY_NOTE;
  protected readonly inputValue = signal('');
  private readonly searched = signal(false);
  /**
   * An untouched empty box is no error. After a failed try the message goes as soon as something
   * other than spaces is typed.
   */
  protected readonly invalidSearch = computed(() => this.searched() && !this.inputValue().trim());

  protected search() {
    // Comes first, so that an ignored question is neither counted nor marked as an error, and the
    // typed text stays.
    if (this.disabled()) return;
    // Tries with an empty box are counted too.
    this.analytics.sendClickEvent('llm_followup', 'track_click');
    this.searched.set(true);
    const question = this.inputValue().trim();
    if (!question) return;
    this.searchQuestion.emit(question);
    this.inputValue.set('');
    // Must accompany the emptying of the box. Otherwise the empty box would count as a failed
    // search right after a successful one.
    this.searched.set(false);
  }
}
