/*
 * Runs the login, sign-up and callback pages through a real router against a simulated airline, so
 * that the forms, the requests and the navigation are tested together. Only the edges are
 * replaced: the browser that opens a provider's page, the last step that sets up the session, and
 * the services for analytics and the network. Each test opens an address, acts through the page's
 * fields and buttons, and then checks the text, the address or the requests that were sent.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { NEVER, of, throwError } from 'rxjs';
import { TestAirline } from '../../../testing/airline';
import { LoginBrowser } from '../../../testing/login-browser';
import { KVQ_CONFIG } from '../../core/config/config-tokens';
import { AuthService } from '../../core/identity/auth-service';
import { AnalyticsService } from '../../platform/analytics/analytics-service';
import { BrowserService } from '../../platform/browser/browser-service';
import { NetworkService } from '../../platform/network/network-service';
import { EmbeddedAuthCallbackComponent } from './embedded-auth-callback-component';
import { EmbeddedLoginComponent } from './embedded-login-component';
import { EmbeddedSignupComponent } from './embedded-signup-component';

/** Opens a login page. The bot check is on if the test passes a key. */
async function open(url: string, { turnstileSiteKey = '' } = {}) {
  const airline = new TestAirline();
  const browser = new LoginBrowser();
  // Has to emit a value, because the pages navigate only when one arrives. An observable that
  // merely completes would leave them where they are.
  const completeProxyAuth = vi.fn<AuthService['completeProxyAuth']>(() => of(undefined));
  // The last route accepts any other address without showing a page, so a test can compare the
  // router's address after a login without the real pages.
  TestBed.configureTestingModule({
    providers: [
      airline.providers,
      provideRouter([
        { path: 'login', component: EmbeddedLoginComponent },
        { path: 'login/callback', component: EmbeddedAuthCallbackComponent },
        { path: 'signup', component: EmbeddedSignupComponent },
        { path: '**', children: [] },
      ]),
      { provide: KVQ_CONFIG, useValue: { ...airline.environment.kvqConfig, turnstileSiteKey } },
      { provide: AuthService, useValue: { completeProxyAuth } },
      { provide: BrowserService, useValue: browser },
      { provide: AnalyticsService, useValue: {} },
      { provide: NetworkService, useValue: { networkConnection$: NEVER } },
    ],
  });
  const harness = await RouterTestingHarness.create(url);
  const router = TestBed.inject(Router);
  const page = harness.fixture.nativeElement as HTMLElement;
  // Setting a value by script raises no event, so the form learns of it only through the
  // dispatched one. The wait lets the button's state follow before it is pressed.
  const type = async (field: string, value: string) => {
    const input = page.querySelector<HTMLInputElement>(field)!;
    input.value = value;
    input.dispatchEvent(new Event('input'));
    await harness.fixture.whenStable();
  };
  const button = (label: string) => [...page.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === label)!;
  return { airline, browser, completeProxyAuth, harness, router, page, type, button };
}
type Page = Awaited<ReturnType<typeof open>>;

/**
 * The default password also meets the rules for new accounts, with nine characters of four kinds,
 * so the same steps work on the sign-up page.
 */
async function signIn({ type, button }: Page, password = 'BlueSky-7', email = 'maya@tavro.example') {
  await type('[type=email]', email);
  await type('[type=password]', password);
  button('Continue').click();
}

// The first address is decoded and keeps its own parameter. The second decodes to two slashes and
// a host, which a browser would take for another site, so the traveller ends up at home.
it.each([
  ['/login?returnUrl=%2Ftabs%2Fmy-trips%3Ftab%3Dpast', '/tabs/my-trips?tab=past'],
  ['/login?returnUrl=%2F%2Fevil.example', '/tabs/home'],
])('signs in at %s and opens %s', async (url, returnUrl) => {
  const page = await open(url);
  await signIn(page);
  await vi.waitFor(() => expect(page.router.url).toBe(returnUrl));
  expect(page.completeProxyAuth).toHaveBeenCalledOnce();
  // The comparison covers the whole body, so it also shows that no token is sent when there is no
  // bot check.
  expect((await page.airline.calls('auth/login'))[0]!.body).toEqual({ email: 'maya@tavro.example', password: 'BlueSky-7' });
});

// The first row sets up no trouble: the simulated service itself refuses the password. The sign-up
// rows differ only in the code, which decides between the hint about the requirements and the
// general message.
it.each([
  ['a wrong password', '/login', {}, 'Incorrect email or password. Please try again.'],
  ['a busy service', '/login', { status: 503 }, 'We were unable to log you in. Please try again shortly.'],
  [
    'a refused password',
    '/signup',
    { code: 'U44' },
    'We were unable to create your account. Check that your password meets the requirements and try again.',
  ],
  ['any other refusal', '/signup', { code: 'U1' }, 'We were unable to create your account. Please try again shortly.'],
])('reports %s (%s), and keeps the typed values', async (_, url, trouble, message) => {
  const page = await open(url);
  if (Object.keys(trouble).length) await page.airline.trouble({ operation: url === '/login' ? 'auth/login' : 'auth/signup', ...trouble });
  await signIn(page, 'Wrong-pass-1');
  await vi.waitFor(() => expect(page.page.querySelector('shared-callout')?.textContent).toContain(message));
  expect(page.page.querySelector<HTMLInputElement>('[type=password]')!.value).toBe('Wrong-pass-1');
  // An enabled button shows that the failed attempt was released and that the form is still valid.
  expect(page.button('Continue').disabled).toBe(false);
});

it('reports a session that could not be set up', async () => {
  const page = await open('/login');
  // The login itself is accepted here, and only the following step fails. Its error takes the same
  // way out as a refused login, but carries no code for wrong credentials.
  page.completeProxyAuth.mockReturnValue(throwError(() => new Error('x')));
  await signIn(page);
  await vi.waitFor(() => expect(page.page.textContent).toContain('We were unable to log you in.'));
  expect(page.router.url).toBe('/login');
});

it('sends the bot check’s proof with the login, and sends no login without it', async () => {
  // Each execute() uses up one outcome: the first check fails, the second delivers the token. The
  // functions look up the callbacks only when they are called, so they can be written before the
  // widget has registered any.
  const outcomes = [() => callbacks['error-callback']!(), () => callbacks['callback']!('proof')];
  let callbacks: Record<string, (token?: string) => void> = {};
  vi.stubGlobal('turnstile', {
    // Keeps the options that the widget passes, so that the test can answer in place of the real
    // script, and returns an id as that script would.
    render: (_: unknown, options: typeof callbacks) => ((callbacks = options), '1'),
    execute: () => outcomes.shift()!(),
    remove: vi.fn(),
  });
  const page = await open('/login', { turnstileSiteKey: 'key' });
  await signIn(page);
  await vi.waitFor(() => expect(page.page.textContent).toContain('We could not verify your browser.'));
  // The fields were valid and the button was pressed, so only the failed check can have held the
  // login back.
  expect(await page.airline.calls('auth/login')).toEqual([]);
  // Works only if the failed check released the attempt. Otherwise this submit would be ignored
  // and no token would be requested.
  await signIn(page);
  await vi.waitFor(() => expect(page.completeProxyAuth).toHaveBeenCalledOnce());
  expect((await page.airline.calls('auth/login'))[0]!.body).toMatchObject({ turnstileToken: 'proof' });
});

// Length and variety are each missing once while the other is met. In the last row, lower-case
// letters, a space and a digit make three kinds, without any capital letter.
it.each([
  ['eight characters of two kinds', 'bluesky1', false],
  ['four characters of all kinds', 'Ab1!', false],
  ['eight characters of three kinds', 'BlueSky1', true],
  ['a space as the third kind', 'blue sky1', true],
])('accepts a new password with %s (%s): %s', async (_, password, isAccepted) => {
  const { type, button } = await open('/signup');
  await type('[type=email]', 'new@tavro.example');
  await type('[type=password]', password);
  expect(button('Continue').disabled).toBe(!isAccepted);
});

/** Presses a provider's button, signs in there as the given person, and returns the link back into the app. */
async function comeBackFrom({ browser, button }: Page, who: string) {
  button('Continue with Google').click();
  // The page is opened asynchronously after the press, so its address isn't there at once.
  await vi.waitFor(() => expect(browser.pages).toHaveLength(1));
  const accounts = await (await fetch(browser.pages[0]!)).text();
  const link = [...accounts.matchAll(/href="([^"]*)">([^<]*)/g)].find(([, , name]) => name!.startsWith(who))![1]!;
  // The link is taken from raw HTML, so its escaped ampersands must be restored before its
  // parameters can be read. A relative link is resolved against the provider's page.
  const address = new URL(link.replaceAll('&#38;', '&'), browser.pages[0]);
  // Following the redirect would lose the address that the test needs, which is in the Location
  // header.
  const answer = await fetch(address, { redirect: 'manual' });
  const back = new URL(answer.headers.get('Location')!);
  // The router takes an address within the app, so the origin is left out.
  return back.pathname + back.search;
}

it('signs in with another provider, and accepts each return link only once', async () => {
  const page = await open('/login?returnUrl=%2Ftabs%2Fmore');
  const back = await comeBackFrom(page, 'Gus');
  // A link with a foreign nonce must fail without using up the handoff, or the genuine link below
  // could not succeed.
  await page.router.navigateByUrl(back.replace(/nonce=[^&]*/, 'nonce=foreign'));
  await vi.waitFor(() => expect(page.page.textContent).toContain('Your sign in could not be verified.'));
  // Only the parameters change, so the router keeps the same component, which receives them
  // through its subscription.
  await page.router.navigateByUrl(back);
  await vi.waitFor(() => expect(page.router.url).toBe('/tabs/more'));
  expect(page.completeProxyAuth).toHaveBeenCalledOnce();
  // The handoff was cleared when the reference was redeemed, so the same link now has nothing to
  // match and fails the nonce check.
  await page.router.navigateByUrl(back);
  await vi.waitFor(() => expect(page.page.textContent).toContain('Your sign in could not be verified.'));
});

// The second row cuts off the reference but keeps the nonce, so it gets past the first check. The
// third keeps a reference that the service doesn't know, which is answered with the same message
// as a refused account.
it.each([
  ['an account with a password', 'Maya', (back: string) => back, "We couldn't sign you in. If you created your account with a password"],
  ['a return link without a reference', 'Gus', (back: string) => back.replace(/&ref=.*/, ''), 'Sign in did not complete.'],
  ['an unknown reference', 'Gus', (back: string) => back.replace(/ref=.*/, 'ref=1'), "We couldn't sign you in."],
])('reports %s', async (_, who, change, message) => {
  const page = await open('/login?returnUrl=%2Ftabs%2Fmore');
  await page.router.navigateByUrl(change(await comeBackFrom(page, who)));
  await vi.waitFor(() => expect(page.page.textContent).toContain(message));
  // The page from which the login started must survive the failure, so that another try still
  // leads there.
  expect(page.page.querySelector('.page a')!.getAttribute('href')).toBe('/login?returnUrl=%2Ftabs%2Fmore');
});

it('reports that another provider’s page cannot be opened', async () => {
  const { browser, button, page } = await open('/login');
  // Makes the opening fail before any provider's page appears, so the error has to come from the
  // login page itself and name the button that was pressed.
  vi.spyOn(browser, 'openPage').mockRejectedValue(new Error('x'));
  button('Continue with Apple').click();
  await vi.waitFor(() => expect(page.textContent).toContain('Continue with Apple is temporarily unavailable.'));
});
