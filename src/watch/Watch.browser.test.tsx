import type { ReactNode } from "react";
import { beforeEach, expect, onTestFinished, test, vi } from "vitest";
import { page, userEvent } from "vitest/browser";
import "../ui/base.css";
import { device, setSessionIdentity } from "../core/app";
import { emit } from "../core/events";
import { stopAllMedia } from "../core/media";
import type { AppUser } from "../core/records";
import { ApiError, ConnectionError } from "../core/server/answer";
import film from "../media/player/testFilm.webm?url";
import { Layer } from "../ui/layers";
import { button, show } from "../ui/testScreen";
import { Watch, type WatchProps } from "./Watch";

const world = vi.hoisted(() => ({ api: vi.fn(), drawn: vi.fn() }));
vi.mock("../core/app", async (original) => ({ ...(await original<object>()), api: world.api }));
vi.mock("./stage/EngineSwitch", async (original) => {
  const { EngineSwitch } = await original<typeof import("./stage/EngineSwitch")>();
  return {
    EngineSwitch(props: Parameters<typeof EngineSwitch>[0]) {
      world.drawn();
      return <EngineSwitch {...props} />;
    },
  };
});

const props: WatchProps = {
  profile: { id: "me" } as AppUser,
  linked: true,
  active: true,
  onAccount() {},
  onInvited: vi.fn(),
  onSharedHandled: vi.fn(),
  onPlayLinkHandled: vi.fn(),
  friends: [],
  onExpand: vi.fn(),
  onIdle: vi.fn(),
  onBack: vi.fn(),
};

beforeEach(() => {
  vi.clearAllMocks();
  setSessionIdentity("me");
  world.api.mockResolvedValue({ rooms: [], recent: [], playlists: [], items: [] });
});

const video = () => document.querySelector("video") as HTMLVideoElement;

async function playFile(name = "film.webm") {
  const bytes = await (await fetch(film)).blob();
  const picker = page.getByLabelText("من الجهاز").element() as HTMLInputElement;
  await userEvent.upload(picker, new File([bytes], name, { type: "video/webm" }));
  await expect.poll(() => video()?.currentTime).toBeGreaterThan(0);
}

test("a film plays on from its page to the dock and back, and only its own time is drawn", async () => {
  const { redraw } = show(<Watch {...props} />);
  await playFile();
  const element = video();
  const starts = vi.fn();
  element.addEventListener("loadstart", starts);
  element.addEventListener("pause", starts);
  element.loop = true;

  redraw(<Watch {...props} active={false} />);
  await expect.element(page.getByLabelText("العودة إلى المشغل")).toBeVisible();
  expect(page.getByRole("tablist").query()).toBeNull();
  redraw(<Watch {...props} />);
  await expect.element(page.getByRole("tablist")).toBeVisible();
  expect([video() === element, starts.mock.calls.length, element.paused]).toEqual([true, 0, false]);

  world.drawn.mockClear();
  const at = element.currentTime;
  await expect.poll(() => element.currentTime).not.toBe(at);
  await expect.poll(() => element.currentTime).not.toBe(at);
  expect(world.drawn).not.toHaveBeenCalled();
  expect(props.onIdle).not.toHaveBeenCalled();

  stopAllMedia(device);
  expect(element.paused).toBe(true);
});

test("the screen is let go once nothing plays elsewhere", async () => {
  const { redraw } = show(<Watch {...props} />);
  await playFile();
  redraw(<Watch {...props} active={false} />);
  await page.getByRole("button", { name: "إغلاق المشغل" }).click();
  expect(props.onIdle).toHaveBeenCalledOnce();
});

test.each([
  ["a room that is gone", new ApiError("أُغلقت غرفتها.", 404), true],
  ["a lost network", new ConnectionError("لا شبكة."), false],
])("after %s an invitation is done or waits for another try", async (_, failure, isDone) => {
  show(<Watch {...props} invitation="token" />);
  world.api.mockRejectedValue(failure);
  await page.getByRole("button", { name: "انضمام" }).click();
  await expect.poll(() => vi.mocked(props.onInvited).mock.calls).toEqual([[isDone]]);
});

test.each([
  ["what saves the page", "zv-profile-save"],
  ["a voice room's keys", "rm-dock"],
])("the film in the corner stands above %s, or above a chat's text box when that lies over both", async (_, keys) => {
  await page.viewport(360, 740);
  const { redraw } = show(<Watch {...props} />);
  await playFile();
  const bar = (className: string, bottom: number) => (
    <div className={className} style={{ position: "fixed", inset: `auto 0 ${bottom}px`, height: 60 }} />
  );
  const underFilm = () => 740 - (document.querySelector(".wp-dock")?.getBoundingClientRect().bottom ?? 0);
  const elsewhere = (chat?: ReactNode) => (
    <>
      <Watch {...props} active={false} />
      {bar(keys, 200)}
      {chat}
    </>
  );
  redraw(elsewhere());
  await expect.poll(underFilm).toBe(270);
  redraw(
    elsewhere(
      <Layer level="chat" scope="chat" modal>
        {bar("v2-composer-area", 100)}
      </Layer>,
    ),
  );
  await expect.poll(underFilm).toBe(170);
});

test("with letters twice as large the page is no wider than the screen", async () => {
  await page.viewport(360, 740);
  const { style } = document.documentElement;
  onTestFinished(() => void style.removeProperty("--f-body"));
  style.setProperty("--f-body", "500 30px / 1.65 Cairo");
  show(<Watch {...props} />);
  await expect.element(page.getByRole("button", { name: "الصق الرابط" })).toBeVisible();
  expect(document.documentElement.scrollWidth).toBe(360);
});

test("nobody is in the room of an invitation after a no", async () => {
  show(<Watch {...props} invitation="token" />);
  await page.getByRole("button", { name: "إلغاء" }).click();
  await expect.poll(() => vi.mocked(props.onInvited).mock.calls).toEqual([[true]]);
  expect(JSON.stringify(world.api.mock.calls)).not.toContain("join");
});

test("whoever is still in a room reads so wherever they put something on, and leaves it there", async () => {
  const playback = { state: "paused", position: 0, updatedAt: 0, sequence: 1 };
  const room = { name: "سهرة", owner: "sara", everyone: true, memberCount: 2, serverTime: 0, playback };
  world.api.mockResolvedValue({ id: "r1", room, rooms: [], recent: [], playlists: [], items: [] });
  show(<Watch {...props} invitation="token" />);
  await button("انضمام").click();
  const told = page.getByText("أنت في هذه الغرفة: ما تشغّله هنا يراه كل من فيها.");
  await expect.element(page.getByRole("heading", { name: "سهرة" })).toBeVisible();
  emit("back");
  await expect.element(told).toBeVisible();
  await button(/المفضلة/).click();
  await expect.element(told).toBeVisible();
  await button("مغادرة الغرفة").click();
  await expect.element(told).not.toBeInTheDocument();
});

test("from a chat, which keeps the focus, keys alone reach the dock", async () => {
  const { redraw } = show(<Watch {...props} />);
  await playFile();
  redraw(
    <>
      <Watch {...props} active={false} />
      <Layer level="chat" scope="chat" modal>
        <button type="button">إرسال</button>
      </Layer>
    </>,
  );
  await expect.element(page.getByRole("button", { name: "إرسال" })).toHaveFocus();
  // All else ends above it, for as long as it stands.
  const taken = () => Number.parseFloat(getComputedStyle(document.documentElement).getPropertyValue("--film"));
  await expect.poll(taken).toBeGreaterThan(100);
  await userEvent.tab();
  expect(document.activeElement?.closest(".wp-dock")).not.toBeNull();
  await userEvent.tab({ shift: true });
  await expect.element(page.getByRole("button", { name: "إرسال" })).toHaveFocus();
  redraw(<Watch {...props} />);
  expect(taken()).toBe(0);
});
