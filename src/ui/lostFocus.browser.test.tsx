/*
 * Follows the focus in a real browser after the button that held it was disabled or removed, with
 * `keepLostFocus` listening. The first test answers requests from a list, with and without a
 * question in between; the second closes a floating layer above a plain page and then above a
 * modal layer. The focus moves only after a short delay, so the checks poll the text of
 * `document.activeElement`.
 */
import { useState } from "react";
import { expect, it } from "vitest";
import { page, userEvent } from "vitest/browser";
import { Dialog } from "./Dialog";
import { Layer } from "./layers";
import { keepLostFocus } from "./lostFocus";
import { show } from "./testScreen";

function Requests({ accept }: { accept(): Promise<void> }) {
  const [left, setLeft] = useState(["omar", "rana", "ali"]);
  const [asked, ask] = useState("");
  const [isBusy, setBusy] = useState(false);
  // The three updates after the await land in one render, so the row goes in the same step that
  // ends the rest, and a question goes with it. A rejected `accept` drops the row too.
  const drop = async (name: string) => {
    setBusy(true);
    await accept().catch(() => {});
    setBusy(false);
    setLeft((names) => names.filter((one) => one !== name));
    ask("");
  };
  return (
    <main>
      <button type="button">top</button>
      {left.map((name) => (
        <p key={name}>
          {name}
          <button type="button" disabled={isBusy} onClick={() => (name === "rana" ? ask(name) : drop(name))}>
            accept {name}
          </button>
        </p>
      ))}
      {asked && (
        <Dialog title="sure?" onClose={() => ask("")}>
          <button type="button" disabled={isBusy} onClick={() => drop(asked)}>
            yes
          </button>
        </Dialog>
      )}
    </main>
  );
}

it("stays where a pressed button was, also when that took a question with it", async () => {
  keepLostFocus();
  let answer = () => {};
  // Stays pending until `answer` is called, which leaves time to look at the disabled button.
  const accept = () =>
    new Promise<void>((resolve) => {
      answer = resolve;
    });
  show(<Requests accept={accept} />);
  const focused = () => document.activeElement?.textContent;
  const button = (name: string) => page.getByRole("button", { name });
  await button("accept omar").click();
  await expect.poll(focused).toContain("top"); // nowhere: it rests
  answer();
  // Omar's row is gone but `main` is still there, so the row that moved up takes the focus, not
  // its button: a second Enter must not accept rana unasked.
  await expect.poll(focused).toBe("ranaaccept rana");
  await userEvent.keyboard("{Tab}{Enter}");
  await button("yes").click();
  answer();
  await expect.poll(focused).toBe("aliaccept ali");
});

function Pill() {
  const [isOpen, setOpen] = useState(true);
  return (
    isOpen && (
      <Layer level="seen" scope="pill">
        <button type="button" onClick={() => setOpen(false)}>
          end
        </button>
      </Layer>
    )
  );
}

it("goes to what lies open when all that floated above it is gone", async () => {
  keepLostFocus();
  show(
    <main>
      page
      <Pill />
    </main>,
  );
  await page.getByRole("button", { name: "end" }).click();
  // The pill's layer left the page with all the parents remembered for its button, so the search
  // falls back to `main`, whose text is now just `page`.
  await expect.poll(() => document.activeElement?.textContent).toBe("page");
  show(
    <Layer level="chat" scope="chat" modal>
      chat
      <Pill />
    </Layer>,
  );
  await page.getByRole("button", { name: "end" }).click();
  // The pill was drawn through a portal outside the chat's box, so that box holds the bare text
  // `chat`.
  await expect.poll(() => document.activeElement?.textContent).toBe("chat");
});
