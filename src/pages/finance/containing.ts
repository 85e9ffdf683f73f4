/** Tells the texts that hold what was typed, in any case but with its very accents. A star finds all. */
export function containing(typed: string) {
  const term = typed.trim().toLowerCase();
  return (text: string) => term === '*' || text.toLowerCase().includes(term);
}
