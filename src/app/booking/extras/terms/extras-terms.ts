import { TitleCasePipe } from '@angular/common';
import { booleanAttribute, ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { catchError, forkJoin, map, of, startWith, switchMap } from 'rxjs';
import type { SsrCode } from '../../../core/model/booking/ssr-codes';
import { HelpAnswersService } from '../../../help/help-answers-service';
import { ErrorService } from '../../../platform/errors/error-service';
import { LoadFailure } from '../../../ui/page/load-failure';
import { Skeleton } from '../../../ui/skeleton/skeleton';
import { getTermsTitle } from './terms-title';

interface Terms {
  state: 'loading' | 'ready' | 'failed';
  innerHTML: string;
}

const LOADING: Terms = { state: 'loading', innerHTML: '' };

/** Shows the terms of one or more special services, taken from the help centre. */
@Component({
  selector: 'shared-extras-terms',
  imports: [LoadFailure, Skeleton, TitleCasePipe],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    @if (showTitle() && title()) {
      <h2 class="mb-3 text-lg">{{ title() | titlecase }}</h2>
    }
    @switch (terms().state) {
      @case ('loading') {
        <div class="space-y-3">
          @for (width of ['60%', '100%', '95%', '100%', '70%']; track $index) {
            <app-skeleton label="Loading terms and conditions" [width]="width" />
          }
        </div>
      }
      @case ('failed') {
        <app-load-failure text="The terms and conditions couldn't be loaded." (again)="tries.set(tries() + 1)" />
      }
      @default {
        <div
          id="ti-terms-and-conditions"
          class="[&_a]:text-primary [&_a]:underline [&_h3]:mb-1 [&_li]:ms-5 [&_li]:list-disc [&_ol_li]:list-decimal [&_p]:mb-4 [&_ul]:mb-4"
          role="region"
          aria-label="terms and conditions"
          [class]="scrollableTerms() ? 'max-h-[65vh] overflow-y-auto rounded-xl border border-line px-4 py-3' : ''"
          [attr.tabindex]="scrollableTerms() ? 0 : null"
          [innerHTML]="terms().innerHTML"
        ></div>
      }
    }
  `,
})
export class ExtrasTerms {
  private readonly answers = inject(HelpAnswersService);
  private readonly errors = inject(ErrorService);

  readonly ssrCodes = input.required<readonly SsrCode[]>();
  readonly scrollableTerms = input(false, { transform: booleanAttribute });
  readonly showTitle = input(true, { transform: booleanAttribute });

  protected readonly title = computed(() => getTermsTitle(this.ssrCodes()));
  protected readonly tries = signal(0);
  private readonly wanted = computed(() => ({ ssrCodes: this.ssrCodes(), tries: this.tries() }));
  /** Incomplete terms are useless, so one article that can't be loaded fails them all. */
  protected readonly terms = toSignal(toObservable(this.wanted).pipe(switchMap(({ ssrCodes }) => this.load(ssrCodes))), {
    initialValue: LOADING,
  });

  private load(ssrCodes: readonly SsrCode[]) {
    return forkJoin(ssrCodes.map((code) => this.answers.getAnswer(code))).pipe(
      map((articles): Terms => ({ state: 'ready', innerHTML: articles.join('<br/>') })),
      catchError((error: unknown) => {
        this.errors.processError(new Error('Extras terms failed to load'), { error, ssrCodes });
        return of<Terms>({ state: 'failed', innerHTML: '' });
      }),
      startWith(LOADING),
    );
  }
}
