import type { RequestAdaptation } from './travel-commerce-session-service';

/** Waits for the session's changes to a request. Where the URL, body or headers are missing, the client keeps its own. */
export async function resolveManipulatedRequest(adaptation: RequestAdaptation | Promise<RequestAdaptation>) {
  const { url, content, headers } = await adaptation;
  return { updatedUrl: url, updatedContent: content, updatedHeaders: headers };
}
