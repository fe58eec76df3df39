import { ChangeDetectionStrategy, Component, ElementRef, inject, input, signal } from '@angular/core';

/** Screens below this width, in pixels, count as phones, where nothing can hover. */
const PHONE_LIMIT = 768;

/** Shows a tooltip with the full text when an element with the given class is tapped on a phone. Appears below the parent's right edge. */
@Component({
  selector: 'shared-mobile-click-tooltip',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: {
    class: 'pointer-events-none absolute top-full right-0 z-10 mt-1',
    // The tapped element contains the same text.
    'aria-hidden': 'true',
    '(document:click)': 'toggle($event)',
  },
  template: `
    @if (show()) {
      <span class="bubble" animate.enter="coming" animate.leave="going">{{ textContent() }}</span>
    }
  `,
  styles: `
    .bubble {
      display: block;
      padding: 4px 8px;
      border-radius: 6px;
      background: var(--color-ink-navy);
      color: #fff;
      font-size: 0.75rem;
      line-height: 1rem;
      white-space: nowrap;
    }

    .coming {
      animation: fade 250ms;
    }

    .going {
      animation: fade 250ms reverse forwards;
    }

    @keyframes fade {
      from {
        opacity: 0;
      }
    }
  `,
})
export class MobileClickTooltip {
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly elementClass = input('');
  readonly textContent = input('');

  protected readonly show = signal(false);

  /** Ignores elements elsewhere on the page, which may have the same class and tooltips of their own. */
  protected toggle({ target }: Event) {
    const isMeant =
      target instanceof Element && target.classList.contains(this.elementClass()) && !!this.host.parentElement?.contains(target);
    if (!isMeant) this.show.set(false);
    // The width is read only now, because reading it while the page is drawn would force a layout for each guest and flight.
    else if (window.innerWidth < PHONE_LIMIT) this.show.set(true);
  }
}
