import { useState } from "react";
import { createShareOnce, shareSheet } from "../../core/people/share";
import type { Notify } from "../../state/actions";

/** Opens the share sheet, one at a time; where there is none, the person is told what to do instead. */
export function useShare(notify: Notify): (data: ShareData) => Promise<void> {
  const [share] = useState(createShareOnce);
  return async (data) => {
    const outcome = await share(data, shareSheet());
    if (outcome === "unavailable") notify("المشاركة مو متاحة هلّق. فيك تنسخ الرابط مباشرة.", "bad");
  };
}
