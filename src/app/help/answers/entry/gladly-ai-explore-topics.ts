import { ChangeDetectionStrategy, Component, DOCUMENT, inject, InjectionToken, input } from '@angular/core';
import { ButtonsSecondary } from '../../../ui/buttons/buttons-secondary';
import { TrackClick } from '../../../ui/track-click/track-click';

/** Opens the help topics where the website's own address can't be used. */
export const EXPLORE_TOPICS_FALLBACK_ACTION = new InjectionToken<() => void>('EXPLORE_TOPICS_FALLBACK_ACTION');

/** A button that leads to the help topics, for travellers who haven't found an answer. */
@Component({
  selector: 'shared-gladly-ai-explore-topics',
  imports: [ButtonsSecondary, TrackClick],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex flex-wrap items-center gap-x-4 gap-y-3' },
  template: `
    @if (!noResults()) {
      <p>Didn't find answers to your question?</p>
    }
    <button type="button" sharedButtonsSecondary size="lg" sharedTrackClick="ai_faq_explore__all_topics" (click)="goToIndex()">
      Traditional Search
    </button>
  `,
})
export class GladlyAiExploreTopics {
  private readonly document = inject(DOCUMENT);
  private readonly action = inject(EXPLORE_TOPICS_FALLBACK_ACTION, { optional: true });

  readonly noResults = input(false);

  protected goToIndex() {
    if (this.action) this.action();
    else this.document.location.assign('/support?showTopics=true');
  }
}
