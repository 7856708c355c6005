/** Whether the page can draw scenes. Asked before the 3D library is loaded. */
export function canDraw3d(): boolean {
  try {
    const canvas = document.createElement("canvas");
    const context = canvas.getContext("webgl2") ?? canvas.getContext("webgl");
    // A phone offers few contexts: the scene needs this one.
    context?.getExtension("WEBGL_lose_context")?.loseContext();
    return context !== null;
  } catch {
    return false;
  }
}
