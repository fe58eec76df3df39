// Whatever imports this file lives on the day on which all tests happen, with every process that it starts: prices, free seats and clock
// changes depend on the date. TEST_DATE=2028-02-29 chooses another day.

const day = process.env.TEST_DATE || '2027-02-09';

/** How many milliseconds the tests' clock is ahead of the real one. All processes of a run share it. */
const lead = Number((process.env.TEST_LEAD ??= String(Date.parse(`${day}T15:00Z`) - Date.now())));
if (Number.isNaN(lead)) throw new Error(`TEST_DATE must be a day such as 2028-02-29, but it is "${day}".`);

/** Runs in processes and in pages. */
function setClockAhead(lead) {
  // The configuration of the tests may load this file again.
  if (Date.lead) return;
  const { now } = Date;
  Object.assign(Date, { lead, now: () => now() + lead });
  globalThis.Date = new Proxy(Date, {
    construct: (target, args, newTarget) => Reflect.construct(target, args.length ? args : [target.now()], newTarget),
  });
}

setClockAhead(lead);
process.env.NODE_OPTIONS ??= '';
if (!process.env.NODE_OPTIONS.includes(import.meta.url)) process.env.NODE_OPTIONS += ` --import ${import.meta.url}`;

/** Sets the clocks of all pages of a browser, before a test can move them. */
export function setPagesAhead(browser) {
  const newContext = browser.newContext.bind(browser);
  browser.newContext = async (options) => {
    const context = await newContext(options);
    await context.addInitScript(setClockAhead, lead);
    return context;
  };
  return browser;
}
