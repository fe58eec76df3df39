import { ChangeDetectionStrategy, Component } from '@angular/core';

/** The Apple Pay logo, as high as its container. */
@Component({
  selector: 'shared-apple-pay-icon',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { class: 'inline-block h-[22px]', 'aria-hidden': 'true' },
  template: `
    <svg class="h-full w-auto" viewBox="0 0 70 44">
      <rect x="1" y="1" width="68" height="42" rx="7" fill="#fff" stroke="#201f1f" stroke-width="2" />
      <path
        fill="#201f1f"
        d="M22.4 14.6c.9-1.1 1.5-2.6 1.3-4.1-1.3.1-2.9.9-3.8 2-.8 1-1.5 2.5-1.3 4 1.4.1 2.9-.8 3.8-1.9zm1.3 2.1c-2.1-.1-3.9 1.2-4.9 1.2s-2.5-1.1-4.2-1.1c-2.1 0-4.1 1.3-5.2 3.2-2.2 3.8-.6 9.5 1.6 12.6 1 1.5 2.3 3.2 3.9 3.2 1.6-.1 2.2-1 4.1-1s2.4 1 4.1 1 2.8-1.6 3.8-3.1c1.2-1.8 1.7-3.4 1.7-3.5-.1 0-3.3-1.3-3.3-5 0-3.2 2.6-4.7 2.7-4.8-1.5-2.2-3.8-2.5-4.3-2.7z"
      />
      <path
        fill="none"
        stroke="#201f1f"
        stroke-width="2.6"
        stroke-linecap="round"
        stroke-linejoin="round"
        d="M33 31V16h4.5q4.5 0 4.5 4.400t-4.5 4.400H33M52 31v-6q0-3.5-3.5-3.5-2.5 0-3.3 1.700M52 26h-3.500q-3.5 0-3.5 2.600T48 31.200q4 0 4-4M55.5 21.800l4 9M63.5 21.800l-5 12.300q-.8 2-3 1.9"
      />
    </svg>
  `,
})
export class ApplePayIcon {}
