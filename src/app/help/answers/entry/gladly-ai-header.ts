/*
 * Holds the typed question and sends it to the parent on search(). The error depends on two
 * signals, the text and whether a search was tried, and resetInput() puts both back.
 */
import { ChangeDetectionStrategy, Component, computed, input, output, signal } from '@angular/core';
import { XOutline } from '../../../ui/icons/x-outline';
import { TrackClick } from '../../../ui/track-click/track-click';
import { Badge } from '../../../widgets/badge/badge';
import { AiIcon } from './ai-icon';
import { GladlyAiQuestions } from './gladly-ai-questions';
import { SearchRoundedIcon } from './search-rounded-icon';

/**
 * Counts the headers created, so that each gets its own errorId even if several are on one page.
 */
let boxes = 0;

/** The box for typing a question, with some popular questions below it. */
@Component({
  selector: 'shared-gladly-ai-header',
  imports: [AiIcon, Badge, GladlyAiQuestions, SearchRoundedIcon, TrackClick, XOutline],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'card block' },
  templateUrl: './gladly-ai-header.html',
  styleUrl: './question-box.css',
})
export class GladlyAiHeader {
  readonly page = input<'search' | 'results'>('search');
  readonly multiTurn = input(false);
  readonly searchQuestion = output<string>();

  protected readonly maxLength = 8000;
  protected readonly errorId = `question-error-${++boxes}`;
  protected readonly inputValue = signal('');
  private readonly searched = signal(false);
  /**
   * The text isn't trimmed, so spaces alone are accepted, unlike in the follow-up box.
   */
  protected readonly invalidSearch = computed(() => this.searched() && !this.inputValue());

  search() {
    // Stays set after a successful search, so emptying the box later shows the error at once.
    this.searched.set(true);
    if (this.inputValue()) this.searchQuestion.emit(this.inputValue());
  }

  resetInput() {
    this.inputValue.set('');
    this.searched.set(false);
  }
}
