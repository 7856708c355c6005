import type { UploadQuality } from "../../../settings/media/choices";

/** How the sender wants a picture to go out. */
export interface PrepareOptions {
  /** the preference when absent */
  quality?: UploadQuality;
  /** remove where and with what it was taken */
  stripLocation?: boolean;
}
