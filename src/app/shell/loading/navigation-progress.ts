import { ChangeDetectionStrategy, Component } from '@angular/core';

/** Answers a tap whose page is long in coming, as on a weak line where its script isn't there yet. */
@Component({
  selector: 'app-navigation-progress',
  changeDetection: ChangeDetectionStrategy.OnPush,
  host: { role: 'status' },
  template: `<span class="sr-only">Loading page</span><i></i>`,
  styleUrl: './navigation-progress.css',
})
export class NavigationProgress {}
