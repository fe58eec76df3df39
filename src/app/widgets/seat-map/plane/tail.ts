import { booleanAttribute, ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The rear of the plane with its tail, or only the start of it. Its upper edge joins the body. */
@Component({
  selector: 'shared-tail',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block', 'aria-hidden': 'true' },
  template: `
    <svg [attr.viewBox]="shortTail() ? '0 0 1142 100' : '0 0 1142 300'" width="1142">
      <path fill="#c1ddff" d="M560 120 180 262c-12 5-20 14-20 26v12h400zM582 120l380 142c12 5 20 14 20 26v12H582z" />
      <path fill="none" stroke="#8fc0ff" stroke-width="3" d="M520 270 160 296M622 270l360 26" />
      <path fill="#c1ddff" d="M377 0h388c0 120-84 230-128 300H505C461 230 377 120 377 0z" />
      <path fill="#fff" d="M381 0h380c0 118-84 230-128 300H509C465 230 381 118 381 0z" />
      <path fill="#1f74df" d="M571 150c9 0 13 60 13 150h-26c0-90 4-150 13-150z" />
    </svg>
  `,
})
export class Tail {
  readonly shortTail = input(false, { transform: booleanAttribute });
}
