import type { ActivatedRouteSnapshot, Router } from '@angular/router';
import type { GrowthBook } from '@growthbook/growthbook';

/** The parts of a crash reporter's event that say where and to whom it happened. */
export interface TaggedEvent {
  transaction?: string;
  tags?: Record<string, unknown>;
  contexts?: Record<string, Record<string, unknown> | undefined>;
}

/** Names the page by its route, with placeholders for the parameters, so that no report identifies a trip. */
export function tagRoute<E extends TaggedEvent>(event: E, router: Router): E {
  const paths: string[] = [];
  for (let route: ActivatedRouteSnapshot | null = router.routerState.snapshot.root; route; route = route.firstChild) {
    if (route.routeConfig?.path) paths.push(route.routeConfig.path);
  }
  if (!paths.length) return event;
  const pattern = `/${paths.join('/')}`;
  return { ...event, tags: { ...event.tags, route: pattern }, ...(event.transaction && { transaction: pattern }) };
}

/** Adds the variations of experiments that the visitor sees. */
export function tagExperiments<E extends TaggedEvent>(event: E, flags: GrowthBook | undefined): E {
  try {
    const results = [...(flags?.getAllResults().values() ?? [])].filter(
      ({ experiment, result }) => result.inExperiment && experiment.key && result.key,
    );
    if (!results.length) return event;
    const experiments = Object.fromEntries(results.map(({ experiment, result }) => [experiment.key, result.key]));
    const tags = Object.fromEntries(Object.entries(experiments).map(([key, variation]) => [`exp.${key}`, variation]));
    return { ...event, tags: { ...event.tags, ...tags }, contexts: { ...event.contexts, experiments } };
  } catch {
    return event; // A failure here must not hide the error itself.
  }
}
