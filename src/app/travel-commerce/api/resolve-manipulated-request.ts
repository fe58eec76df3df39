import type { RequestAdaptation } from './travel-commerce-session-service';

/** Waits for what the session makes of a request. The client keeps its own URL, body or headers where one is missing. */
export async function resolveManipulatedRequest(adaptation: RequestAdaptation | Promise<RequestAdaptation>) {
  const { url, content, headers } = await adaptation;
  return { updatedUrl: url, updatedContent: content, updatedHeaders: headers };
}
