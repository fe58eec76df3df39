/** "1B" is a terminal and its concourse. Of any other code, only the first character counts. */
export function formatTerminal(code: string | null | undefined) {
  if (!code) return undefined;
  const concourse = code.length === 2 ? `, Concourse ${code[1]}` : '';
  return `Terminal ${code[0]}${concourse}`;
}
