/*
 * Mounts the panel inside a parent that listens for click, pointer down and context menu, then
 * works its button and code field.
 */
import { expect, test, vi } from "vitest";
import { page } from "vitest/browser";
import "../../ui/base.css";
import { show } from "../../ui/testScreen";
import { VoiceTranscriptPanel } from "./VoiceTranscriptPanel";

test("a press in it is none on its message, which would keep the engine's code from being pasted", async () => {
  const onMessage = vi.fn();
  show(
    // biome-ignore lint/a11y: stands for a message
    <div onClick={onMessage} onPointerDown={onMessage} onContextMenu={onMessage}>
      <VoiceTranscriptPanel blob={new Blob([new Uint8Array(100)])} mime="audio/webm" />
    </div>,
  );
  await page.getByRole("button", { name: "افتح تفريغ هالرسالة" }).click();
  // A right press fires both pointerdown and contextmenu, so this one action tries two of the
  // three handlers.
  await page.getByLabelText("رمز محرّك الرسالة المحلي").click({ button: "right" });
  expect(onMessage).not.toHaveBeenCalled();
});
