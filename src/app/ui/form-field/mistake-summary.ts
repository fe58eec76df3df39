import { ChangeDetectionStrategy, Component, DestroyRef, ElementRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormGroupDirective } from '@angular/forms';
import { PREFERS_REDUCED_MOTION } from '../../core/config/prefers-reduced-motion';
import { ExclamationCircleIcon } from '../icons/exclamation-circle-icon';
import { labelOf } from './describe';
import { findMistakes, leadToMistake } from './lead-to-mistake';

/** The mistakes in one section of a form. */
interface Part {
  /** Such as "Adult Guest 1 of 2". */
  name: string;
  /** Such as "Gender, Date of Birth". */
  fields: string;
  first: HTMLElement;
}

/**
 * Lists what is missing or wrong once the traveller has submitted a long form, with a link to each section. For the top of the form; its
 * sections need names (`aria-labelledby`). Short forms don't need it, because submitting them leads to the first mistake anyway.
 */
@Component({
  selector: 'app-mistake-summary',
  imports: [ExclamationCircleIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block empty:hidden' },
  template: `
    @if (parts().length) {
      <div class="flex gap-3 rounded-xl bg-[#fef2f2] px-3.5 pt-3 pb-2 text-sm text-[#991b1b]">
        <shared-exclamation-circle-icon variant="mini" />
        <div class="min-w-0">
          <!-- The text never changes, so screen readers read it only once. -->
          <p class="font-semibold" role="alert">Please check these answers</p>
          <ul>
            @for (part of parts(); track part.name) {
              <li>
                <button type="button" class="min-h-11 text-start underline underline-offset-2" (click)="lead(part)">
                  {{ part.name }}: {{ part.fields }}
                </button>
              </li>
            }
          </ul>
        </div>
      </div>
    }
  `,
})
export class MistakeSummary {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly behavior = inject(PREFERS_REDUCED_MOTION) ? 'instant' : 'smooth';

  protected readonly parts = signal<readonly Part[]>([]);

  constructor() {
    const changes = new MutationObserver(() => this.read());
    inject(DestroyRef).onDestroy(() => changes.disconnect());
    // Until the form is submitted, each field shows its own mistake.
    inject(FormGroupDirective)
      .ngSubmit.pipe(takeUntilDestroyed())
      .subscribe(() => {
        changes.observe(this.form, { subtree: true, childList: true, attributeFilter: ['aria-invalid', 'data-mistake'] });
        setTimeout(() => this.read());
      });
  }

  protected lead({ first }: Part) {
    leadToMistake(() => first, this.behavior);
  }

  private get form() {
    return this.element.closest('form')!;
  }

  private read() {
    const mistakes = findMistakes(this.form);
    const sections = new Set(mistakes.map(sectionOf));
    this.parts.set(
      [...sections].map((section) => {
        const fields = mistakes.filter((field) => sectionOf(field) === section);
        return { name: this.nameOf(section), fields: fields.map(labelOf).join(', '), first: fields[0]! };
      }),
    );
  }

  private nameOf(section: Element | null) {
    const ids = section?.getAttribute('aria-labelledby')?.split(' ') ?? [];
    return ids.map((id) => this.form.querySelector(`#${id}`)?.textContent.trim()).join(' ');
  }
}

const sectionOf = (field: Element) => field.closest('section[aria-labelledby]');
