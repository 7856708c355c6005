import { Geolocation } from "@capacitor/geolocation";
import type { Undo } from "../../core/events";
import { isNativeShell } from "../../core/native/shell";
import { ensurePermission } from "../../settings/permissions/permissions";
import { permissionState } from "../../settings/permissions/platform";
import type { PlaceWatch } from "./liveShares";

/** what a browser calls a refusal; anything else may pass */
const REFUSED = 1;
const HOW = { enableHighAccuracy: true, timeout: 20_000, maximumAge: 3_000 };

/** Follows the phone from place to place. A browser asks for the permission by itself. */
export async function watchPlace({ hear, lose, quietly }: PlaceWatch): Promise<Undo> {
  if (quietly && (await permissionState("location")) !== "granted") throw new Error("no permission");
  if (isNativeShell()) await ensurePermission("location", "live");
  const id = await Geolocation.watchPosition(HOW, (position, error) => {
    if (position) {
      const { latitude, longitude, accuracy } = position.coords;
      hear({ latitude, longitude, accuracy });
    } else if (error?.code === REFUSED) lose();
  });
  return () =>
    void Geolocation.clearWatch({ id }).catch(() => {
      // What is watched no more tells nobody anything: the share has ended.
    });
}
