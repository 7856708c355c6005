/*
 * Checks that taking away the page's splash leaves the bar of the app's own one running, even when
 * both were inserted just before and no frame has been drawn.
 */
import { expect, it } from "vitest";
import { leaveSplash } from "./splash";

it("leaves the bar of the app's own splash running, however early it follows", async () => {
  const bar = '<i style="animation: spin 1s infinite"></i>';
  document.body.innerHTML = `<style>@keyframes spin { to { rotate: 1turn } }</style>
    <div id="boot-splash">${bar}</div><div class="zv-boot">${bar}</div>`;
  const [moving] = document.querySelector(".zv-boot i")?.getAnimations() ?? [];
  leaveSplash();
  expect(document.getElementById("boot-splash")).toBeNull();
  expect(moving?.playState).toBe("running");
});
