/*
 * Asks for the device's position once and hands it on as a rounded Spot; whatever throws on the
 * way ends as one message for the person.
 */
import { Geolocation } from "@capacitor/geolocation";
import { isNativeShell } from "../../../core/native/shell";
import { ensurePermission } from "../../../settings/permissions/permissions";
import { type Spot, spotAt } from "./draft";

/**
 * A position up to 10 seconds old will do; the wait ends after 15.
 */
const HOW = { enableHighAccuracy: true, timeout: 15_000, maximumAge: 10_000 };

/** Where the phone is now. */
export async function findSpot(): Promise<Spot> {
  try {
    if (isNativeShell()) await ensurePermission("location", "location");
    const { latitude, longitude, accuracy } = (await Geolocation.getCurrentPosition(HOW)).coords;
    return spotAt(latitude, longitude, accuracy);
  } catch {
    throw new Error("تعذر تحديد موقعك. فعّل إذن الموقع وخدمة تحديد الموقع، أو أدخل الإحداثيات يدوياً.");
  }
}
