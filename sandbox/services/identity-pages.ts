import { escape, page } from './page-frame';

const alert = (text?: string) => (text ? `<p class="wrong" role="alert">${escape(text)}</p>` : '');
const emailField = (email = '') =>
  `<label>Email Address<input name="email" type="email" autocomplete="email" required value="${escape(email)}"></label>`;

/** The input of a failed attempt, and why the form is shown again. */
export interface Attempt {
  email?: string;
  wrong?: string;
}

export interface Traveller {
  email: string;
  who: string;
}

/** The sign-in page. `other` links to the sign-up page, `reset` to the password reset. */
export const signInPage = (other: string, reset: string, travellers: Traveller[], { email, wrong }: Attempt = {}) =>
  page(
    'Nice to see you.',
    'Log in to your Tavro Airways account.',
    `<form class="card" method="post">${alert(wrong)}${emailField(email)}
<label>Password<input name="password" type="password" autocomplete="current-password" required></label>
<button>Continue</button>
<p class="line"><a href="${escape(reset)}">Reset password</a></p>
<p class="line">Don't have an account? <a href="${escape(other)}">Sign up</a></p></form>
<form class="card" method="post"><h2>Or travel as</h2>
${travellers.map(({ email, who }) => `<button class="person" name="as" value="${escape(email)}">${person(who)}</button>`).join('\n')}</form>`,
  );

export const signUpPage = (other: string, { email, wrong }: Attempt = {}) =>
  page(
    'Nice to meet you.',
    'One account for your trips and your TavroPoints.',
    `<form class="card" method="post">${alert(wrong)}${emailField(email)}
<label>Password<input name="password" type="password" autocomplete="new-password" required minlength="8"></label>
<p class="hint">At least 8 characters, and three of these: lower case, upper case, numbers, special characters.</p>
<button>Create account</button>
<p class="line">Already have an account? <a href="${escape(other)}">Log in</a></p></form>`,
  );

/** Another provider's page, where the traveller picks an account. */
export const accountsPage = (provider: string, accounts: { link: string; who: string }[]) =>
  page(
    'Choose an account',
    `From ${provider[0]?.toUpperCase()}${provider.slice(1)} on to Tavro Airways`,
    `<div class="card">${accounts.map(({ link, who }) => `<a class="person" href="${escape(link)}">${person(who)}</a>`).join('\n')}</div>`,
  );

export const resetPage = (sent: boolean) =>
  page(
    'Reset password',
    'We send you a link to choose a new one.',
    sent
      ? `<div class="card" role="status">Check your inbox. (This airline stands on your own machine: no email really goes out.)</div>`
      : `<form class="card" method="post">${emailField()}<button>Send link</button></form>`,
  );

/** Sets the name apart from the description of the person. */
function person(who: string) {
  const [name = '', ...rest] = who.split(', ');
  return `${escape(name)}<small>${escape(rest.join(', '))}</small>`;
}
