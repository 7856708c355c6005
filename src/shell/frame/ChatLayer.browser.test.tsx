/*
 * Checks that late answers from one chat's information sheet leave the next chat alone. The shell
 * and the screens are mocked, and the props given to ContactInfo are collected so that the test
 * can call them at a chosen moment.
 */
import { expect, test, vi } from "vitest";
import { place } from "../../state/app";
import { openSheet, sheets } from "../../state/place/sheets";
import { shownChat } from "../../state/place/shownChat";
import { show } from "../../ui/testScreen";
import { ChatLayer } from "./ChatLayer";

interface InfoProps {
  onClose(): void;
  onRemoved(): void;
}
/**
 * Hoisted because vi.mock is moved above the imports, and its factories need these values by then.
 */
const shell = vi.hoisted(() => ({ chatBack: vi.fn(), chatRemoved: vi.fn(), info: [] as InfoProps[] }));
vi.mock("../app", () => shell);
vi.mock("../screens", () => ({
  ConversationScreen: () => null,
  GroupInfo: () => null,
  ContactInfo(props: InfoProps) {
    shell.info.push(props);
    return null;
  },
}));

/** What the information sheet of a chat got to end itself with. */
function openInfo(id: string): InfoProps | undefined {
  place.openPrivateChat({ id, name: id });
  const chat = shownChat.get();
  // This first redraw lets the cleanup for the previous chat close its sheet. Opening the new
  // sheet before it would have that one closed instead.
  if (chat) screen.redraw(<ChatLayer chat={chat} />);
  openSheet({ info: true });
  if (chat) screen.redraw(<ChatLayer chat={chat} />);
  return shell.info.at(-1);
}
let screen: ReturnType<typeof show>;

test("a person who is blocked late takes their own chat away, not the one that is open by then", () => {
  screen = show(null);
  const first = openInfo("omar");
  const second = openInfo("layla");
  first?.onRemoved();
  first?.onClose();
  expect(shell.chatRemoved).not.toHaveBeenCalled();
  expect(sheets.get().info).toBe(true);
  // The mocked chatRemoved leaves the chat open, so the onClose that follows still finds it shown
  // and closes the sheet.
  second?.onRemoved();
  second?.onClose();
  expect(shell.chatRemoved).toHaveBeenCalledOnce();
  expect(sheets.get().info).toBeUndefined();
});
