import { ChangeDetectionStrategy, Component } from '@angular/core';
import { InformationCircle } from '../../ui/icons/information-circle';

/** Says that a flight of the chosen trip still needs the government's approval. */
@Component({
  selector: 'shared-international-gov-banner',
  imports: [InformationCircle],
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'flex items-start gap-2 rounded-xl bg-sky-blue-50 p-3 ring-1 ring-sky-blue-200 ring-inset', 'data-icon': 'true' },
  template: `
    <shared-information-circle class="size-6 shrink-0 text-navy" />
    <p class="text-sm font-bold tracking-tight text-primary-dark md:text-base">
      This service is subject to receipt of government operating authority.
    </p>
  `,
})
export class InternationalGovBanner {}
