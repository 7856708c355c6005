/*
 * Tests useQuestion through a small component that prints its answer, its error or an ellipsis.
 * The tests hold the promises' resolvers and rejecters themselves, so they decide in which order
 * answers, failures and network events arrive.
 */
import { expect, it, vi } from "vitest";
import { show } from "./testScreen";
import { useQuestion } from "./useQuestion";

// Replaces the app module that useQuestion imports; the constant generation means the session
// never changes during these tests.
vi.mock("../core/app", () => ({ device: {}, sessionGeneration: () => 1 }));

interface NotesProps {
  id: string;
  ask(id: string): Promise<string>;
}

function Notes({ id, ask }: NotesProps) {
  const { answer, error } = useQuestion(() => ask(id), { about: id });
  return <p>{answer ?? (error || "…")}</p>;
}

it("shows nothing of the last subject, however late its answer comes, and tries again with the network", async () => {
  const answers = new Map<string, (text: string) => void>();
  let isOnline = true;
  const ask = (id: string) =>
    isOnline ? new Promise<string>((resolve) => answers.set(id, resolve)) : Promise.reject(new Error("offline"));
  const { host, redraw } = show(<Notes id="sara" ask={ask} />);
  redraw(<Notes id="omar" ask={ask} />);
  // Sara's answer comes after the subject has changed to omar and must leave no trace.
  answers.get("sara")?.("of sara");
  answers.get("omar")?.("of omar");
  await expect.poll(() => host.textContent).toBe("of omar");

  isOnline = false;
  redraw(<Notes id="layla" ask={ask} />);
  // Read without waiting: omar's answer has to be gone in the very first drawing for layla.
  expect(host.textContent).toBe("…");
  await expect.poll(() => host.textContent).toBe("offline");
  // Set before the event, because the event itself sets off the new request.
  isOnline = true;
  dispatchEvent(new Event("online"));
  await expect.poll(() => answers.has("layla")).toBe(true);
  answers.get("layla")?.("of layla");
  await expect.poll(() => host.textContent).toBe("of layla");
});

it("tries again when it hears of a failure only after the network is back", async () => {
  const failures: (() => void)[] = [];
  const ask = () => new Promise<string>((_, reject) => failures.push(() => reject(new Error("offline"))));
  const { host } = show(<Notes id="sara" ask={ask} />);
  await expect.poll(() => failures.length).toBe(1);
  // The network returns while the first request is still pending, so its failure is told only
  // afterwards and must lead to one more try.
  dispatchEvent(new Event("online"));
  failures[0]?.();
  await expect.poll(() => failures.length).toBe(2);
  failures[1]?.();
  await expect.poll(() => host.textContent).toBe("offline");
  // The second failure has no newer network return behind it, so no third request follows.
  expect(failures).toHaveLength(2);
});
