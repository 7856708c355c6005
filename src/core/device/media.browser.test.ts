/*
 * Checks the real browser device where a simulation would prove little: peer connections, pausing
 * of media and the wheel as a sign of activity.
 */
import { expect, it, onTestFinished, vi } from "vitest";
import { userEvent } from "vitest/browser";
import { device } from "../app";
import { browserClock } from "./browser";
import { browserMedia } from "./browserMedia";
import { PEERS_SAY, playPeers } from "./testPeers";

it("connects two peers that speak as the simulated ones do", async () => {
  // The expected lines are shared, so a simulated `Media` can be held to the same story.
  expect(await playPeers(browserClock, [browserMedia, browserMedia])).toEqual(PEERS_SAY);
});

it("a call silences what is heard; a moving wallpaper goes on", () => {
  const [film, wallpaper] = [document.createElement("video"), document.createElement("video")];
  wallpaper.muted = true;
  // They have to be in the document, since `pauseMedia` looks for them there.
  document.body.append(film, wallpaper);
  const [silenced, stopped] = [film, wallpaper].map((element) => vi.spyOn(element, "pause"));
  device.page.pauseMedia();
  expect(silenced).toHaveBeenCalled();
  expect(stopped).not.toHaveBeenCalled();
  film.remove();
  wallpaper.remove();
});

it("who only turns the wheel is there, too", async () => {
  const heard = vi.fn();
  // `onActivity` returns its undo, which takes the listener off the window even if the test fails.
  onTestFinished(device.page.onActivity(heard));
  await userEvent.wheel(document.body, { direction: "down", times: 1 });
  await expect.poll(() => heard).toHaveBeenCalled();
});
