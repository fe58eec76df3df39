import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';
import { CardPersonInfo, MessageBaloon, OutlinePlane } from './bid-step-icons';

/** Tells guests what to do after they have bid. */
@Component({
  selector: 'shared-bid-success-page',
  imports: [CardPersonInfo, MessageBaloon, OutlinePlane],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    @if (showTitle()) {
      <h2 class="text-xl">Your Bid Has Been Placed!</h2>
      <hr class="my-4 border-line" />
    }
    <section class="card">
      <h2 class="mb-4 font-sans text-base font-normal text-ink">Here is what happens next:</h2>
      <ol>
        @for (step of steps; track step.heading) {
          <li class="relative flex gap-4 pb-6 last:pb-0">
            @if (!$last) {
              <span class="absolute top-12 bottom-0 left-6 border-l-2 border-dashed border-tint-strong" aria-hidden="true"></span>
            }
            <span class="grid size-12 shrink-0 place-items-center rounded-full bg-primary text-white" aria-hidden="true">
              @switch ($index) {
                @case (0) {
                  <shared-card-person-info class="size-7" />
                }
                @case (1) {
                  <shared-outline-plane class="size-7" />
                }
                @default {
                  <shared-message-baloon class="size-7" />
                }
              }
            </span>
            <div>
              <h3 class="text-base">{{ step.heading }}</h3>
              <p class="mt-1 text-sm">{{ step.text }}</p>
            </div>
          </li>
        }
      </ol>
    </section>
  `,
})
export class BidSuccess {
  readonly showTitle = input.required({ transform: booleanAttribute });

  protected readonly steps = [
    {
      heading: 'Complete Check-In',
      text: 'Complete check-in as normal. Your boarding pass will show your original flight.',
    },
    {
      heading: 'Arrive at the Gate on the Date of Your Current Flight',
      text: "Arrive at least 30 minutes before departure. Our team will assist you whether you're selected to volunteer or not.",
    },
    {
      heading: 'The Gate Representative will let you know if your bid is accepted.',
      text: "Continue with your original travel plans until we confirm your bid. If selected, we'll handle everything and provide your compensation.",
    },
  ];
}
