const escape = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

const style = `
@font-face { font-family: Poppins; font-weight: 600; src: url(/media/poppins-latin-600-normal.woff2) }
@font-face { font-family: 'Open Sans'; src: url(/media/open-sans-latin-400-normal.woff2) }
* { box-sizing: border-box; margin: 0 }
body { min-height: 100vh; background: #f5f9ff; color: #201f1f; font: 16px/24px 'Open Sans', system-ui, sans-serif }
h1, h2, button, .brand, .person { font-family: Poppins, system-ui, sans-serif; font-weight: 600 }
header { position: relative; background: linear-gradient(168deg, #02397b, #0c4d9d 55%, #1f74df); color: #fff; padding: 20px 20px 92px; text-align: center }
header svg { position: absolute; inset: auto 0 -1px; width: 100%; height: 36px }
.brand { font-size: 15px } h1 { font-size: 28px; line-height: 36px; margin-top: 20px } header p { color: #d5e6ff; margin-top: 4px }
main { position: relative; max-width: 432px; margin: -64px auto 0; padding: 0 16px 40px }
.card { background: #fff; border-radius: 16px; box-shadow: 0 1px 2px rgb(0 40 89 / 6%), 0 8px 24px -8px rgb(0 40 89 / 14%); padding: 20px; margin-bottom: 16px }
label { display: block; font-size: 14px; line-height: 20px; margin-bottom: 14px }
input { display: block; width: 100%; min-height: 48px; margin-top: 4px; padding: 0 14px; border: 1px solid #c5d0de; border-radius: 12px; font: inherit; font-size: 16px; background: #fff }
button { width: 100%; min-height: 48px; border: 0; border-radius: 999px; background: #1f74df; color: #fff; font-size: 15px; cursor: pointer } button:hover { background: #0c4d9d }
a { color: #1f74df } :focus-visible { outline: 2px solid #1f74df; outline-offset: 2px }
.line { text-align: center; margin-top: 4px; font-size: 14px } .line a { display: inline-block; padding: 10px 4px }
.hint { color: #5f6670; font-size: 13px; line-height: 20px; margin-bottom: 14px }
.wrong { border-left: 4px solid #dc2626; background: #fef2f2; border-radius: 8px; padding: 10px 14px; margin-bottom: 14px; font-size: 14px; line-height: 20px }
h2 { font-size: 15px; color: #002859; margin-bottom: 8px }
.person { display: block; min-height: 44px; padding: 8px 12px; margin-top: 4px; border-radius: 12px; background: #ecf4ff; color: #02397b; text-align: left; text-decoration: none; line-height: 20px }
.person:hover { background: #c1ddff } .person small { display: block; font: 13px/18px 'Open Sans', system-ui, sans-serif; color: #4b5563 }`;

const clouds = 'M0 36V22c34-13 64-7 86 2 17-17 52-21 76-4 26-20 66-15 82 3 21-11 45-9 60 1 18-10 46-13 86-4v16z';

const page = (title: string, line: string, content: string) => `<!doctype html>
<html lang="en"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<title>${escape(title)} | Tavro Airways</title><link rel="icon" href="data:,"><style>${style}</style></head>
<body><header><div class="brand">Tavro Airways</div><h1>${escape(title)}</h1><p>${escape(line)}</p>
<svg viewBox="0 0 390 36" preserveAspectRatio="none" aria-hidden="true"><path fill="#f5f9ff" d="${clouds}"/></svg></header>
<main>${content}</main></body></html>`;

const alert = (text?: string) => (text ? `<p class="wrong" role="alert">${escape(text)}</p>` : '');
const emailField = (email = '') =>
  `<label>Email Address<input name="email" type="email" autocomplete="email" required value="${escape(email)}"></label>`;

/** What the form showed before, and why it shows again. */
export interface Attempt {
  email?: string;
  wrong?: string;
}

export interface Traveller {
  email: string;
  who: string;
}

/** The sign-in page. `other` leads to the sign-up page, `reset` to the forgotten password. */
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

/** Another provider's page, on which one picks an account. */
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

/** The name stands out from what is said about the person. */
function person(who: string) {
  const [name = '', ...rest] = who.split(', ');
  return `${escape(name)}<small>${escape(rest.join(', '))}</small>`;
}
