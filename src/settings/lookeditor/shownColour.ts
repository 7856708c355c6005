/** A colour as the page draws it, written "#rrggbb"; nothing while what has it isn't drawn. */
export function shownColour(selector: string, property: "color" | "backgroundColor"): string | undefined {
  const element = document.querySelector(selector);
  const pen = document.createElement("canvas").getContext("2d");
  if (!element || !pen) return undefined;
  // The style sheets mix colours in ways that only the browser works out.
  pen.fillStyle = getComputedStyle(element)[property];
  pen.fillRect(0, 0, 1, 1);
  const channels = [...pen.getImageData(0, 0, 1, 1).data.subarray(0, 3)];
  return `#${channels.map((channel) => channel.toString(16).padStart(2, "0")).join("")}`;
}
