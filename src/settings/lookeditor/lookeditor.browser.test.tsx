/*
 * Runs the whole look editor in a browser against the real local storage and checks what is left
 * there after a save or a reset. Each test first writes the record and files it needs, then calls
 * `open`, clicks as a person would and reads the storage again. Saving is asynchronous, so the
 * tests wait for `onClose` or for the record before they look.
 */
import { expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import { device, localRead, localWrite } from "../../core/app";
import "../../ui/base.css";
import { button, show } from "../../ui/testScreen";
import { readLookRecord, writeLookRecord } from "../chatlook/kept";
import { wallFileKey } from "../chatlook/wallFiles";
import { updatePrefs } from "../prefs/prefs";
import { relativeLuminance } from "../themes/colors";
import { defaultTheme } from "../themes/theme";
import { ChatLook } from "./ChatLook";

const me = "sara";
const chat = "dm:sara~omar";
/**
 * The content is the name itself, and the fixed `lastModified` makes two files of one name alike.
 */
const photo = (name: string) => new File([name], name, { type: "image/png", lastModified: 1 });

function open() {
  const onClose = vi.fn();
  const onNotify = vi.fn();
  show(
    <ChatLook
      profileId={me}
      chatKey={chat}
      theme={defaultTheme}
      onTheme={() => {}}
      onClose={onClose}
      onNotify={onNotify}
    />,
  );
  // The record and the files outlive a test, so both are emptied afterwards, for the chat and for
  // all chats. Otherwise the next test would start with this one's wallpaper.
  onTestFinished(async () => {
    writeLookRecord(me, { all: {}, chats: {} });
    for (const owner of [chat, "all"]) await localWrite(wallFileKey(me, owner), null);
  });
  const pickPhoto = async (file: File) => {
    // The input may not be there right after rendering. The `accept` that starts with "image"
    // tells the photo picker from the video picker.
    const input = await vi.waitFor(() => {
      const found = document.querySelector<HTMLInputElement>('input[accept^="image"]');
      if (!found) throw new Error("no picker yet");
      return found;
    });
    await userEvent.upload(input, file);
  };
  return { onClose, onNotify, pickPhoto };
}

test("a photo that the phone has no room for is not saved, and the screen says so", async () => {
  const before = photo("before.png");
  await localWrite(wallFileKey(me, chat), before);
  writeLookRecord(me, { all: {}, chats: { [chat]: { wall: { kind: "photo" } } } });
  const { onClose, onNotify, pickPhoto } = open();
  await pickPhoto(photo("new.png"));
  // Only the write to the cache fails, and only after the photo was picked. The file is stored
  // before the record, so this stops the save at its first step.
  const full = vi.spyOn(device.cache, "put").mockRejectedValue(new DOMException("full", "QuotaExceededError"));
  await userEvent.click(button("حفظ"));
  await expect.element(page.getByRole("alert")).toHaveTextContent("لا توجد مساحة كافية");
  expect(onClose).not.toHaveBeenCalled();
  expect(((await localRead(wallFileKey(me, chat))) as File).name).toBe("before.png");

  // The failed save kept the draft, so a second click stores the same photo without picking it
  // again.
  full.mockRestore();
  await userEvent.click(button("حفظ"));
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled(), 10_000);
  expect(onNotify).toHaveBeenCalledWith("حُفظ مظهر هذه المحادثة.");
  expect(((await localRead(wallFileKey(me, chat))) as File).name).toBe("new.png");
});

test("a photo that was kept without settings goes away with the wallpaper", async () => {
  await localWrite(wallFileKey(me, chat), photo("old.png"));
  const { onClose } = open();
  // The record says nothing about a wallpaper here; the button is pressed because a file exists
  // for the chat.
  await expect.element(button("صورة من الهاتف")).toHaveAttribute("aria-pressed", "true");
  await userEvent.click(button("بلا خلفية"));
  await userEvent.click(button("حفظ"));
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled(), 10_000);
  expect(await localRead(wallFileKey(me, chat))).toBeNull();
});

test("a reset of all chats brings no old photo back", async () => {
  await localWrite(wallFileKey(me, chat), photo("old.png"));
  // The chat has both a photo setting and a file. A reset made from the tab of all chats must
  // clear both, or the file alone would bring the photo back, as in the test above.
  writeLookRecord(me, { all: { font: 18 }, chats: { [chat]: { wall: { kind: "photo" } } } });
  open();
  await userEvent.click(page.getByRole("tab", { name: "كل المحادثات" }));
  await userEvent.click(button("إعادة الضبط"));
  await vi.waitFor(() => expect(readLookRecord(me)).toEqual({ all: {}, chats: {} }), 10_000);
  expect(await localRead(wallFileKey(me, chat))).toBeNull();
});

test.each(["light", "dark"] as const)("automatic colours are those that the chat has, also in %s", async (mode) => {
  updatePrefs({ mode });
  onTestFinished(() => void updatePrefs({ mode: "dark" }));
  open();
  await userEvent.click(page.getByRole("tab", { name: "الألوان" }));
  const own = page.getByRole("textbox", { name: "رسائلك المرسلة HEX" });
  await expect.element(own).toBeVisible();
  // No colour was picked, so the field holds the automatic one. Its luminance is above 0.5 in
  // light mode only.
  const luminance = relativeLuminance((own.element() as HTMLInputElement).value);
  expect(luminance > 0.5).toBe(mode === "light");
});

test("one chat can hide the wallpaper of all chats", async () => {
  writeLookRecord(me, { all: { wall: { kind: "lib", id: "w31" } }, chats: {} });
  const { onClose } = open();
  await userEvent.click(button("بلا خلفية"));
  await userEvent.click(button("حفظ"));
  await vi.waitFor(() => expect(onClose).toHaveBeenCalled(), 10_000);
  // Removing the setting would let the common wallpaper show through, so the chat keeps an
  // explicit "none".
  expect(readLookRecord(me).chats).toEqual({ [chat]: { wall: { kind: "none" } } });
});
