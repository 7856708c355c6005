type Story = (seed: number) => Promise<string[]>;

/** What goes wrong in the first so many stories, each with its seed, and for a storm of its own how it is played again. */
export async function firstTroubles(story: Story, stories: number, storm?: string): Promise<string[]> {
  const troubles: string[] = [];
  for (let seed = 1; seed <= stories; seed++) {
    const name = storm ? `npm run storm -- ${storm} --seed ${seed} --runs 1` : `story ${seed}`;
    for (const trouble of await story(seed)) troubles.push(`${name}: ${trouble}`);
  }
  return troubles;
}
