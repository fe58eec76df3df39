const parts = (version: string) => version.split('.').map((part) => parseInt(part, 10));

/** Whether the installed version is older than the minimum, comparing major, minor and patch in turn. An unknown version never is. */
export function isUpdateAvailable(minVersion: string, currentVersion: string): boolean {
  if (!minVersion || !currentVersion) return false;
  const current = parts(currentVersion);
  const [decisive] = parts(minVersion)
    .slice(0, 3)
    .map((part, i) => part - (current[i] ?? NaN))
    .filter((difference) => !!difference);
  return (decisive ?? 0) > 0;
}
