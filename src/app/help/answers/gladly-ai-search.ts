import { NgTemplateOutlet } from '@angular/common';
import {
  afterNextRender,
  ChangeDetectionStrategy,
  ChangeDetectorRef,
  Component,
  computed,
  DestroyRef,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { Observable } from 'rxjs';
import { asyncScheduler, catchError, EMPTY, firstValueFrom, map, of, Subject, switchMap, tap, throttleTime, timer } from 'rxjs';
import { FeatureFlag } from '../../core/model/feature-flag';
import { StoreService } from '../../core/state/store-service';
import { FeatureFlagService } from '../../platform/flags/feature-flag-service';
import { ButtonsTertiary } from '../../ui/buttons/buttons-tertiary';
import { focusHeading } from '../../ui/header/focus-heading';
import { ChevronIcon } from '../../ui/icons/chevron-icon';
import { Callout } from '../../widgets/callout/callout';
import { AiSearchService } from './ai-search-service';
import type { Conversation } from './conversation';
import { ask, isStreaming, receive, reset, stepBack, untouched } from './conversation';
import { GladlyAiFollowupInput } from './display/gladly-ai-followup-input';
import { GladlyAiSummary } from './display/gladly-ai-summary';
import { GladlyAiDisclaimer } from './entry/gladly-ai-disclaimer';
import { GladlyAiExploreTopics } from './entry/gladly-ai-explore-topics';
import { GladlyAiHeader } from './entry/gladly-ai-header';
import { forgetConversation } from './forget-conversation';
import { historySteps } from './history-steps';
import { keepConversation, keptConversation } from './kept-conversation';
import type { AiSearchStreamEvent } from './read-answer';
import { scrollToThreadEnd } from './scroll-to-thread-end';
import { GladlyAiLoading } from './waiting/gladly-ai-loading';
import { GladlyAiSkeletonLoading } from './waiting/gladly-ai-skeleton-loading';

/** If the traveller asks several questions within this time, only the last one is sent. */
const SETTLED_MILLIS = 1000;
/** The pause between two updates of the answer. Drawing every single word would keep a phone too busy. */
const DRAWING_MILLIS = 100;

/** Answers the traveller's questions, either one at a time or as a continuing conversation. A feature flag decides. */
@Component({
  selector: 'shared-gladly-ai-search',
  imports: [
    ButtonsTertiary,
    Callout,
    ChevronIcon,
    GladlyAiDisclaimer,
    GladlyAiExploreTopics,
    GladlyAiFollowupInput,
    GladlyAiHeader,
    GladlyAiLoading,
    GladlyAiSkeletonLoading,
    GladlyAiSummary,
    NgTemplateOutlet,
  ],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  templateUrl: './gladly-ai-search.html',
})
export class GladlyAiSearch {
  private readonly search = inject(AiSearchService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly destroyRef = inject(DestroyRef);

  readonly showResultsBackButton = input(true);
  private readonly header = viewChild(GladlyAiHeader);

  protected readonly multiTurn = inject(FeatureFlagService).isEnabledSignal(FeatureFlag.MultiTurnSearch);
  protected readonly conversation = signal(untouched);
  protected readonly currentTurn = computed(() => this.conversation().turns.at(-1));
  protected readonly followupDisabled = computed(() => isStreaming(this.conversation()));

  /** The conversation whose newest question needs an answer. Null cancels the request. */
  private readonly asked = new Subject<Conversation | null>();
  protected readonly steps = historySteps(() => this.undo());

  constructor() {
    const view = inject(ChangeDetectorRef);
    this.asked
      .pipe(
        switchMap((asked) => (asked ? this.answerTo(asked) : EMPTY)),
        takeUntilDestroyed(),
      )
      .subscribe((next) => this.change(next));
    inject(StoreService)
      .onLogOut$.pipe(takeUntilDestroyed())
      .subscribe(() => {
        this.resetConversation();
        this.header()?.resetInput();
        // Angular doesn't redraw a page that the traveller has left, so the conversation would stay in the document.
        view.detectChanges();
      });
    // The flag may only turn on after the first question has been asked.
    effect(() => {
      if (this.multiTurn()) untracked(() => this.restore());
    });
  }

  /** Called when the traveller leaves the page. */
  reset() {
    this.onGoBack();
    this.header()?.resetInput();
  }

  /** Removes the newest question. Returns whether there was one. */
  onGoBack(): boolean {
    const before = this.conversation();
    if (this.multiTurn() && before.turns.length > 1) this.leave(stepBack(before, true));
    else this.resetConversation();
    return before.turns.length > 0;
  }

  resetConversation() {
    this.leave(reset(this.conversation()));
    forgetConversation();
  }

  protected askQuestion(question: string) {
    const before = this.conversation();
    const next = ask(before, question, this.multiTurn());
    if (next === before) return;
    if (this.multiTurn() || !this.steps.hasStep) this.steps.add();
    this.change(next);
    this.asked.next(next);
    if (before.page === 'search') this.focusTitle();
    if (this.multiTurn()) this.scrollToLatestTurn();
  }

  protected onFeedback(helpful: boolean | null) {
    const { activeChatId } = this.conversation();
    if (helpful === null || !activeChatId) return;
    // If the rating fails, the traveller doesn't need to know.
    firstValueFrom(this.search.addFeedback(activeChatId, helpful)).catch(() => undefined);
  }

  private undo(): boolean {
    const hadQuestion = this.onGoBack();
    if (this.conversation().page === 'search') this.focusTitle();
    if (this.multiTurn()) this.scrollToLatestTurn();
    return hadQuestion;
  }

  private answerTo({ turns, activeChatId, generation }: Conversation): Observable<Conversation> {
    let last: AiSearchStreamEvent | undefined;
    return timer(SETTLED_MILLIS).pipe(
      switchMap(() => this.search.searchStream(turns.at(-1)!.question, activeChatId)),
      tap((event) => (last = event)),
      throttleTime(DRAWING_MILLIS, asyncScheduler, { leading: true, trailing: true }),
      // The last part before a lost connection may not have been drawn yet.
      catchError((failure: unknown) => of(...(last ? [last] : []), { failure })),
      map((what) => receive(this.conversation(), generation, what)),
    );
  }

  private leave(next: Conversation) {
    this.asked.next(null);
    this.change(next);
  }

  private change(next: Conversation) {
    this.conversation.set(next);
    if (this.multiTurn()) keepConversation(next);
  }

  private restore() {
    const kept = this.conversation() === untouched ? keptConversation() : null;
    if (!kept) return;
    this.conversation.set(kept);
    scrollToThreadEnd(this.host, this.destroyRef);
  }

  /** Needed after the first question and after undoing it, because both replace everything on the page. */
  private focusTitle() {
    afterNextRender(() => focusHeading(this.host.querySelector<HTMLElement>('h2')), { injector: this.injector });
  }

  private scrollToLatestTurn() {
    const scroll = () => this.host.querySelector('section:last-of-type')?.scrollIntoView({ behavior: 'smooth', block: 'start' });
    afterNextRender(scroll, { injector: this.injector });
  }
}
