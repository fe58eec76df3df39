import type { Page, Route } from '@playwright/test';

/** Requests without which no page opens. */
const ENTRANCE = /\/token|loginV2|authenticated/;

/** Holds back the airline's answers to a page until the test refuses them. */
export async function holdAnswers(page: Page) {
  const services = /\/(gateway|cms|portal|pci)\//;
  const held: Route[] = [];
  let isRefusing = false;
  const refuse = (route: Route) => route.fulfill({ status: 503 });
  await page.route(services, (route) => {
    if (ENTRANCE.test(route.request().url())) return route.fallback();
    if (isRefusing) return refuse(route);
    held.push(route);
    return undefined;
  });
  return {
    async refuse() {
      isRefusing = true;
      await Promise.all(held.splice(0).map(refuse));
    },
    end: () => page.unroute(services),
  };
}
