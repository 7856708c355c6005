/*
 * Tests how the profile editor saves against a faked server: only typed fields may override what
 * the server has, and unsaved typing must outlive both a running save and leaving the page. The
 * real store, edits and save path run; just the form and fetch are replaced.
 */
import { expect, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import type { ServerProfile } from "../../../core/records";
import type { ProfileEditorProps } from "../../../people/profile/ProfileEditor";
import { account, actions } from "../../../state/app";
import { show } from "../../../ui/testScreen";
import { EditProfile } from "./EditProfile";

// A small form with the props that matter here: one field to type in, the country as text and the
// save button.
vi.mock("../../../people/profile/ProfileEditor", () => ({
  ProfileEditor: ({ draft, onDraft, onSave }: ProfileEditorProps) => (
    <>
      <input aria-label="bio" value={draft.bio} onChange={({ target }) => onDraft("bio", target.value)} />
      <output>{draft.country}</output>
      <button type="button" onClick={onSave}>
        save
      </button>
    </>
  ),
}));

const sara = { id: "sara", name: "سارة", username: "sara", bio: "قديم", countryCode: "SY" } as ServerProfile;

test("saving the profile changes what was typed and nothing that changed elsewhere meanwhile", async () => {
  const requests: unknown[] = [];
  let onServer = sara;
  // A POST is recorded and changes the bio to the server's own text; each request is answered with
  // the profile as it then stands.
  vi.spyOn(window, "fetch").mockImplementation(async (_, init) => {
    if (init?.method === "POST") {
      requests.push(JSON.parse(String(init.body)));
      onServer = { ...onServer, bio: "من الخادم" };
    }
    return Response.json({ profile: onServer });
  });
  account.commitAnswer(sara);
  const { leave } = show(<EditProfile />);
  await userEvent.fill(page.getByRole("textbox"), "جديد");
  // Another phone changes it, which nobody tells this one.
  onServer = { ...sara, countryCode: "TR", age: 27 };
  await userEvent.click(page.getByRole("button", { name: "save" }));
  // The typed bio goes together with the country and age that were changed elsewhere. Sending the
  // copy from the start of the test would put "SY" back.
  const saved = { name: "سارة", username: "sara", countryCode: "TR", showCountry: true, bio: "جديد", age: 27 };
  await vi.waitFor(() => expect(requests).toEqual([saved]), 10_000);

  // The server's text shows only because the saved edits were forgotten; otherwise the typed bio
  // would still cover it.
  await expect.element(page.getByRole("textbox")).toHaveValue("من الخادم");
  await userEvent.fill(page.getByRole("textbox"), "لم يُحفظ");
  // The edits live in a store outside the component, so unmounting it doesn't lose them.
  leave();
  show(<EditProfile />);
  await expect.element(page.getByRole("textbox")).toHaveValue("لم يُحفظ");
});

test("what is typed while the profile is being saved isn't lost with its answer", async () => {
  let answer: (() => void) | undefined;
  vi.spyOn(window, "fetch").mockImplementation(async (_, init) => {
    // Holds the save open until the test calls answer, which leaves time to type during it.
    if (init?.method === "POST") await new Promise<void>((resume) => (answer = resume));
    return Response.json({ profile: sara });
  });
  account.commitAnswer(sara);
  show(<EditProfile />);
  await userEvent.fill(page.getByRole("textbox"), "أول");
  await userEvent.click(page.getByRole("button", { name: "save" }));
  await vi.waitFor(() => expect(answer).toBeDefined());
  await userEvent.fill(page.getByRole("textbox"), "أول وثانٍ");
  // The field was changed before this, so the edits are no longer those the save began with and
  // must stay.
  answer?.();
  await vi.waitFor(() => expect(actions.get().toast?.text).toBe("حُفظ ملفك."));
  await expect.element(page.getByRole("textbox")).toHaveValue("أول وثانٍ");
});
