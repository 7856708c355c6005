/*
 * Breaks a kept page, hides it and brings it back, to see when its error shows.
 */
import { expect, test, vi } from "vitest";
import { show } from "../../ui/testScreen";
import { KeptPage } from "./PageArea";

vi.mock("../pages/PageContent", () => ({ renderPage: () => null }));

const film = { isBroken: true };
function Film() {
  if (film.isBroken) throw new Error("broken");
  return "film";
}

test("what fails in a page that goes on behind the others shows nothing there, and is tried again on its own", async () => {
  // React reports the caught error to the console; this keeps it out of the test's output.
  vi.spyOn(console, "error").mockImplementation(() => {});
  const draw = (isShown: boolean) => (
    <KeptPage page="watch" isShown={isShown}>
      <Film />
    </KeptPage>
  );
  const { host, redraw } = show(draw(true));
  await vi.waitUntil(() => host.querySelector('[role="alert"]'));
  redraw(draw(false));
  await vi.waitUntil(() => host.textContent === "");
  // Mended while hidden: the page must recover without a press on a button.
  film.isBroken = false;
  redraw(draw(true));
  await expect.poll(() => host.textContent).toBe("film");
});
