import { booleanAttribute, ChangeDetectionStrategy, Component, computed, ElementRef, inject, input } from '@angular/core';
import { NgIcon } from '@ng-icons/core';
import { heroXMarkMicro } from '@ng-icons/heroicons/micro';

/** For each colour: text, normal background, ring, flat background and dot. */
const shades = {
  green: ['text-green-700', 'bg-green-50', 'ring-green-100', 'bg-green-100', 'bg-green-500'],
  red: ['text-red-700', 'bg-red-50', 'ring-red-100', 'bg-red-100', 'bg-red-500'],
  yellow: ['text-yellow-800', 'bg-yellow-50', 'ring-yellow-100', 'bg-yellow-100', 'bg-yellow-500'],
  'sky-blue': ['text-sky-blue-700', 'bg-sky-blue-100', 'ring-sky-blue-200', 'bg-sky-blue-200', 'bg-sky-blue-500'],
  gray: ['text-gray-600', 'bg-gray-50', 'ring-gray-300', 'bg-gray-100', 'bg-gray-400'],
  indigo: ['text-indigo-700', 'bg-indigo-50', 'ring-indigo-100', 'bg-indigo-100', 'bg-indigo-500'],
  purple: ['text-purple-700', 'bg-purple-50', 'ring-purple-100', 'bg-purple-100', 'bg-purple-500'],
  teal: ['text-teal-700', 'bg-teal-50', 'ring-teal-100', 'bg-teal-100', 'bg-teal-500'],
  'sunset-pink': ['text-sunset-pink-700', 'bg-sunset-pink-50', 'ring-sunset-pink-100', 'bg-sunset-pink-100', 'bg-sunset-pink-400'],
  'sunset-pink-600': ['text-sunset-pink-700', 'bg-sunset-pink-50', 'ring-sunset-pink-100', 'bg-sunset-pink-100', 'bg-sunset-pink-600'],
  gold: ['text-gold-700', 'bg-gold-50', 'ring-gold-200', 'bg-gold-100', 'bg-gold-400'],
} as const;

/** A small coloured label beside a heading or an item. On a button, it can be pressed. */
@Component({
  selector: 'shared-badge, button[shared-badge]',
  imports: [NgIcon],
  changeDetection: ChangeDetectionStrategy.OnPush,
  // The ring is a box shadow, so the focus needs an outline.
  host: {
    class: 'inline-flex items-center gap-1.5 text-xs font-semibold outline-primary focus-visible:outline-2 focus-visible:outline-offset-2',
    '[class]': 'look()',
    '[class.min-h-6]': 'isButton',
  },
  template: `
    @if (variant() === 'box-dot') {
      <span class="size-1.5 rounded-full" [class]="colors()[4]" aria-hidden="true"></span>
    }
    <ng-content />
    @if (isButton && showClose()) {
      <ng-icon class="opacity-60" size="16" [svg]="cross" />
    }
  `,
})
export class Badge {
  readonly variant = input('pill-stroke');
  readonly color = input('sky-blue');
  readonly showClose = input(false, { transform: booleanAttribute });

  protected readonly isButton = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement.localName === 'button';
  protected readonly cross = heroXMarkMicro;
  protected readonly colors = computed(() => shades[this.color() as keyof typeof shades] ?? shades['sky-blue']);
  protected readonly look = computed(() => {
    const [text, ground, ring, flatGround] = this.colors();
    switch (this.variant()) {
      case 'pill':
        return `rounded-full px-2 py-0.5 ${text} ${flatGround}`;
      case 'box-stroke':
        return `rounded-md px-2.5 py-1 ring-1 ring-inset ${text} ${ground} ${ring}`;
      case 'box-dot':
        return 'rounded-md px-2.5 py-1 ring-1 ring-inset text-gray-950 bg-white ring-gray-300';
      default:
        return `rounded-full px-2 py-0.5 ring-1 ring-inset ${text} ${ground} ${ring}`;
    }
  });
}
