import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Shows that a tap was noticed when its page takes long to open, for example because its script loads over a weak connection. */
@Component({
  selector: 'app-navigation-progress',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'status' },
  template: `<span class="sr-only">Loading page</span><i></i>`,
  styleUrl: './navigation-progress.css',
})
export class NavigationProgress {}
