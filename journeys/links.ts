import type { Page } from "playwright";
import { expect } from "vitest";
import type { Opening } from "./world";

declare global {
  interface Window {
    peers: RTCPeerConnection[];
  }
}

/** A phone whose links to others can be looked into. */
export const linked: Opening = {
  context: { permissions: ["microphone", "camera"] },
  async before(page) {
    await page.addInitScript(() => {
      // Four films at once are much for a machine without the chips of a phone.
      const light = { dataSaverCalls: true, motion: "off", effects: "off" };
      localStorage.setItem("zorva2.prefs.v1", JSON.stringify(light));
      window.peers = [];
      window.RTCPeerConnection = class extends RTCPeerConnection {
        constructor(configuration?: RTCConfiguration) {
          super(configuration);
          window.peers.push(this);
        }
      };
    });
  },
};

/** Waits until so much more of the other side's voice has come over the link. */
export async function hears(page: Page): Promise<void> {
  const energy = () =>
    page.evaluate(async () => {
      let sum = 0;
      for (const peer of window.peers)
        for (const report of (await peer.getStats()).values())
          if (report.type === "inbound-rtp" && report.kind === "audio") sum += report.totalAudioEnergy;
      return sum;
    });
  const before = await energy();
  await expect.poll(energy).toBeGreaterThan(before);
}

/** Waits for a live picture. */
export const sees = (page: Page, picture: string) =>
  expect.poll(() => page.locator(picture).evaluate((video: HTMLVideoElement) => video.videoWidth)).toBeGreaterThan(16);
