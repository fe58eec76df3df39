/*
 * Tests what happens to the focus when LoginLoading is destroyed. A small host swaps the loading
 * view for a heading, as the shell would after a login, and next to it stands a page that is still
 * hidden, whose title must not be chosen.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { LoginLoading } from './login-loading';

@Component({
  imports: [LoginLoading],
  changeDetection: ChangeDetectionStrategy.OnPush,
  template: `
    <input />
    <div class="ion-page-hidden"><h1>My Trips</h1></div>
    @if (loggingIn()) {
      <shared-login-loading />
    } @else {
      <h1>Home</h1>
    }
  `,
})
class App {
  readonly loggingIn = signal(true);
}

// The expected value is the tag name, a space and the text of the focused element. An input has no
// text content, so its row ends with the space.
it.each([
  ['focuses the title of the page that appears after the login', false, 'H1 Home'],
  ['leaves the focus where it is if the traveller is already typing', true, 'INPUT '],
])('%s', async (_, isTyping, focused) => {
  const fixture = TestBed.createComponent(App);
  const element = document.body.appendChild(fixture.nativeElement as HTMLElement);
  await fixture.whenStable();
  if (isTyping) element.querySelector('input')!.focus();
  // Destroys the loading view, which schedules the focus change for after the next render. The
  // second wait is needed to see its result.
  fixture.componentInstance.loggingIn.set(false);
  await fixture.whenStable();
  const { tagName, textContent } = document.activeElement!;
  expect(`${tagName} ${textContent}`).toBe(focused);
  element.remove();
});
