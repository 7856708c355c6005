// biome-ignore lint/suspicious/noDeprecatedImports: the newer request can't limit the width alone
import { Camera, CameraResultType, CameraSource } from "@capacitor/camera";
import { isNativeShell } from "../../core/native/shell";
import { ensurePermission } from "../../settings/permissions/permissions";

/**
 * One photo from the phone's camera. Fails in words for the person, or with the plug-in's own "cancelled" when they
 * went back without a photo.
 */
export async function takeCameraPhoto(): Promise<File> {
  if (isNativeShell()) await ensurePermission("camera", "photo");
  const { webPath, format } = await Camera.getPhoto({
    source: CameraSource.Camera,
    resultType: CameraResultType.Uri,
    quality: 88,
    width: 1920,
    saveToGallery: false,
    // In a browser: its own camera field. The plug-in's camera page would need a package of its own.
    webUseInput: true,
  });
  const photo = webPath ? await fetch(webPath) : undefined;
  if (!webPath || !photo?.ok) throw new Error("لم تصل صورة من الكاميرا.");
  const bytes = await photo.blob();
  URL.revokeObjectURL(webPath);
  const type = bytes.type.startsWith("image/") ? bytes.type : "image/jpeg";
  return new File([bytes], `camera-${Date.now()}.${format || "jpeg"}`, { type });
}
