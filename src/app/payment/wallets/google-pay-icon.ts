import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The Google Pay logo, as high as its container. */
@Component({
  selector: 'shared-google-pay-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-block h-[22px]', 'aria-hidden': 'true' },
  template: `
    <svg class="h-full w-auto" viewBox="0 0 70 44">
      <rect x="1" y="1" width="68" height="42" rx="7" fill="#fff" stroke="#c5d0de" stroke-width="2" />
      <g fill="none" stroke-width="3.2">
        <path stroke="#ea4335" d="M10.2 18.300a8 8 0 0 1 12.6-2.2" />
        <path stroke="#fbbc04" d="M10.2 18.300a8 8 0 0 0 0 7.4" />
        <path stroke="#34a853" d="M10.2 25.700a8 8 0 0 0 12 2.4" />
        <path stroke="#4285f4" d="M22.2 28.100A8 8 0 0 0 25 22.600h-7.6" />
      </g>
      <path
        fill="none"
        stroke="#5f6368"
        stroke-width="2.6"
        stroke-linecap="round"
        stroke-linejoin="round"
        d="M33 31V16h4.500q4.5 0 4.5 4.400t-4.5 4.400H33M52 31v-6q0-3.5-3.5-3.5-2.5 0-3.3 1.700M52 26h-3.500q-3.5 0-3.5 2.600T48 31.200q4 0 4-4M55.5 21.800l4 9M63.5 21.800l-5 12.300q-.8 2-3 1.9"
      />
    </svg>
  `,
})
export class GooglePayIcon {}
