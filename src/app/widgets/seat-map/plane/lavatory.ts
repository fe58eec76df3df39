import { ChangeDetectionStrategy, Component } from '@angular/core';

@Component({
  selector: 'shared-lavatory',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'block' },
  template: `
    <svg viewBox="0 0 33 32" width="33" height="32" role="img" aria-label="Lavatory" fill="#6b7280">
      <circle cx="9" cy="6" r="3" />
      <path d="M5 11h8a1.500 1.500 0 0 1 1.500 1.500V19H13v8H9.600v-7H8.400v7H5v-8H3.500v-6.500A1.500 1.500 0 0 1 5 11z" />
      <path d="M16.100 4h.8v24h-.8z" />
      <circle cx="24" cy="6" r="3" />
      <path d="M21.500 11h5L30 21h-3v6h-2.400v-6h-1.200v6H21v-6h-3z" />
    </svg>
  `,
})
export class Lavatory {}
