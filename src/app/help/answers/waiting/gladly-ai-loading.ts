/*
 * Fills the wait for an answer with an animated sky and a line of text that changes as time
 * passes. A timer counts the changes in a signal, and the text is computed from that count, so the
 * template is redrawn without any further call. The timer stops when the component is destroyed,
 * because `toSignal` then unsubscribes.
 */
import { ChangeDetectionStrategy, Component, computed } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { interval, map } from 'rxjs';
import { GladlyAiCloud1 } from './gladly-ai-cloud1';
import { GladlyAiCloud2 } from './gladly-ai-cloud2';
import { GladlyAiCloud3 } from './gladly-ai-cloud3';
import { GladlyAiPlane } from './gladly-ai-plane';

/**
 * Shown in this order, starting again after the last one. The list must not be empty, or the
 * remainder below would be NaN.
 */
const messages = [
  'Looking for the best answer...',
  'Thinking hard about this one...',
  'Searching through our knowledge base...',
  'Almost there...',
];

/** Shows a plane crossing the sky until the answer begins. */
@Component({
  selector: 'shared-gladly-ai-loading',
  imports: [GladlyAiCloud1, GladlyAiCloud2, GladlyAiCloud3, GladlyAiPlane],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <div class="sky" aria-hidden="true">
      <shared-gladly-ai-cloud1 />
      <shared-gladly-ai-cloud2 />
      <shared-gladly-ai-cloud3 />
      <shared-gladly-ai-plane />
    </div>
    <!-- Screen readers read this only once, unlike the visible message, which changes every two seconds. -->
    <p class="sr-only" role="status">Loading answer</p>
    <p class="message" aria-hidden="true">{{ currentMessage() }}</p>
  `,
  styles: `
    :host {
      display: block;
    }

    .sky {
      position: relative;
      height: 240px;
      overflow: hidden;
      background: #fff;
      border-radius: 8px;
      container-type: size;
    }

    .message {
      min-height: 24px;
      margin-top: 12px;
      font-size: 1rem;
      line-height: 1.5rem;
      color: var(--color-muted);
      text-align: center;
      animation: appear 0.5s ease-in;
    }

    @keyframes appear {
      from {
        opacity: 0;
        transform: translateY(4px);
      }
    }
  `,
})
export class GladlyAiLoading {
  /**
   * `interval` first emits 0 after two seconds. Without the added 1, that would equal the initial
   * value and the first message would stay for four seconds.
   */
  private readonly changes = toSignal(interval(2000).pipe(map((change) => change + 1)), { initialValue: 0 });
  /**
   * After eight seconds the count is 4, and 4 % 4 = 0 brings back the first message.
   */
  protected readonly currentMessage = computed(() => messages[this.changes() % messages.length]);
}
