/*
 * Lists fixed questions as buttons and emits the text of the one that is clicked. It doesn't
 * search itself; the parent decides what happens with the text.
 */
import { ChangeDetectionStrategy, Component, output } from '@angular/core';
import { TrackClick } from '../../../ui/track-click/track-click';

/** Popular questions to start with. Phones show only some of them. */
@Component({
  selector: 'shared-gladly-ai-questions',
  imports: [TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <h3 class="mb-2 text-sm">Popular&nbsp;Questions:</h3>
    <ul class="flex flex-wrap gap-2">
      @for (question of questions; track question.text) {
        <li [class.max-md:hidden]="!question.showOnMobile">
          <button
            type="button"
            class="min-h-11 rounded-2xl bg-tint px-4 py-2 text-start text-sm text-navy hover:bg-tint-strong"
            sharedTrackClick="llm_query"
            eventDetail="track_click"
            (click)="searchQuestion.emit(question.text)"
          >
            {{ question.text }}
          </button>
        </li>
      }
    </ul>
  `,
})
export class GladlyAiQuestions {
  /**
   * Emits the text exactly as shown on the button.
   */
  readonly searchQuestion = output<string>();

  /**
   * Shown in this order. The text is also the key of the loop, so it must be unique. Of the six,
   * three have showOnMobile set; the others are hidden by a style on narrow screens but remain in
   * the page.
   */
  protected readonly questions = [
    { text: 'How do I connect to the onboard Wi-Fi?', showOnMobile: true },
    { text: 'Can I travel with my pet?', showOnMobile: true },
    { text: 'Do you offer military discounts?', showOnMobile: false },
    { text: 'What is included in my fare?', showOnMobile: false },
    { text: 'How do I find my reservation?', showOnMobile: false },
    { text: 'What are the rules for strollers and car seats?', showOnMobile: true },
  ];
}
