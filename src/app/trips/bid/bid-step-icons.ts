import { ChangeDetectionStrategy, Component } from '@angular/core';

/** An identity card. */
@Component({
  selector: 'shared-card-person-info',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <svg viewBox="0 0 28 28" fill="none" stroke="currentColor" stroke-width="1.75" stroke-linecap="round" stroke-linejoin="round">
      <rect x="3" y="6" width="22" height="16" rx="2.5" />
      <circle cx="9.5" cy="12" r="2" />
      <path d="M6 18.5a3.5 3.5 0 0 1 7 0M16.5 11H22M16.5 14.5H22M16.5 18H20" />
    </svg>
  `,
})
export class CardPersonInfo {}

/** An aircraft seen from above, on its way to the right. */
@Component({
  selector: 'shared-outline-plane',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <svg viewBox="0 0 28 28" fill="currentColor" fill-rule="evenodd">
      <path
        d="M11 3h2.6c.5 0 1 .3 1.2.8L19 11h3.2c1.8 0 3.3 1.3 3.3 3s-1.5 3-3.3 3H19l-4.2 7.2c-.2.5-.7.8-1.2.8H11c-.9 0-1.5-.9-1.2-1.7L11.7 17H8.6l-1.7 2.3c-.2.3-.6.5-1 .5H4.2c-.8 0-1.4-.8-1.2-1.6L4 14 3 9.8c-.2-.8.4-1.6 1.2-1.6h1.7c.4 0 .8.2 1 .5L8.6 11h3.1L9.8 4.7C9.5 3.9 10.1 3 11 3Zm1.1 1.8 1.9 6.3c.2.8-.4 1.6-1.2 1.6H8.2c-.4 0-.7-.2-1-.5L5.6 10h-.7l.9 3.7v.6L4.9 18h.7l1.6-2.2c.3-.3.6-.5 1-.5h4.6c.8 0 1.4.8 1.2 1.6l-1.9 6.3h1l4-6.8c.2-.7.7-1.1 1.3-1.1h3.8c.9 0 1.5-.6 1.5-1.3s-.6-1.3-1.5-1.3h-3.8c-.6 0-1.1-.4-1.3-.9l-4-7h-1Z"
      />
    </svg>
  `,
})
export class OutlinePlane {}

/** A speech balloon. */
@Component({
  selector: 'shared-message-baloon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <svg viewBox="0 0 28 28" fill="none" stroke="currentColor" stroke-width="1.75" stroke-linecap="round" stroke-linejoin="round">
      <path d="M14 4.5c6 0 10.5 4 10.5 9s-4.5 9-10.5 9c-1.5 0-3-.3-4.3-.7L4 23.5l1.7-4.4c-1.4-1.5-2.2-3.5-2.2-5.6 0-5 4.5-9 10.5-9Z" />
    </svg>
  `,
})
export class MessageBaloon {}
