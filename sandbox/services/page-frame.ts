export const escape = (text: string) => text.replace(/[&<>"']/g, (sign) => `&#${sign.charCodeAt(0)};`);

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

/** An HTML page in the airline's colours, with the heading on blue and the content on cards. */
export const page = (title: string, line: string, content: string) => `<!doctype html>
<html lang="en"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<title>${escape(title)} | Tavro Airways</title><link rel="icon" href="data:,"><style>${style}</style></head>
<body><header><div class="brand">Tavro Airways</div><h1>${escape(title)}</h1><p>${escape(line)}</p>
<svg viewBox="0 0 390 36" preserveAspectRatio="none" aria-hidden="true"><path fill="#f5f9ff" d="${clouds}"/></svg></header>
<main>${content}</main></body></html>`;

/** A placeholder for another company's page, which only says what would be there. */
export const notePage = (title: string, line: string, text: string) => page(title, line, `<p class="card">${escape(text)}</p>`);
