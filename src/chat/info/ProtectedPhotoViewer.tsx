import { LockKeyhole, X } from "lucide-react";
import { useEffect } from "react";
import { device } from "../../core/app";
import { ZorvaRuntime } from "../../core/native/runtime";
import { isNativeShell } from "../../core/native/shell";
import type { Person } from "../../core/records";
import { useObjectUrl } from "../../media/files/useObjectUrl";
import { syncSecureScreen } from "../../settings/lock/secureScreen";
import { pictureAddress } from "../../ui/Avatar";
import { Layer } from "../../ui/layers";
import { noI18n } from "../../ui/noI18n";
import { useQuestion } from "../../ui/useQuestion";
import "../../ui/dark.css";
import "./ProtectedPhotoViewer.css";

interface Props {
  person: Pick<Person, "name" | "avatarUrl">;
  onClose(): void;
}

/** A person's photo alone on the screen: to be seen, but neither saved nor photographed. */
export function ProtectedPhotoViewer({ person: { name, avatarUrl }, onClose }: Props) {
  const address = pictureAddress(avatarUrl);
  const { answer: photo, error } = useQuestion(() => download(address), { about: address });
  const shown = useObjectUrl(photo);
  useSecureScreen();
  return (
    <Layer level="dialog" scope="photo" modal fills onBack={onClose}>
      <section
        className="zv-guarded zv-dark"
        role="dialog"
        aria-modal="true"
        aria-label={`صورة ${name}`}
        onContextMenu={(event) => event.preventDefault()}
      >
        <header>
          <button type="button" className="zv-btn" aria-label="إغلاق" onClick={onClose}>
            <X />
          </button>
          <b dir="auto" {...noI18n(true)}>
            {name}
          </b>
        </header>
        {/* biome-ignore lint/a11y/noStaticElementInteractions: a second way to close, beside the button */}
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: Escape closes, too */}
        <div className="zv-guarded-stage" onClick={onClose}>
          {shown ? (
            <img src={shown} alt="" draggable={false} />
          ) : (
            <p role="status">{error ? "تعذر تحميل الصورة." : "جارٍ التحميل…"}</p>
          )}
          <i className="zv-guarded-shield" />
        </div>
        <footer>
          <LockKeyhole aria-hidden="true" />
          <span>الصورة محمية: لا يمكن حفظها أو التقاط شاشتها.</span>
        </footer>
      </section>
    </Layer>
  );
}

/** Pictures of people are open to all: no credentials go with the request. */
async function download(address: string): Promise<Blob> {
  const answer = await device.network.fetch(address);
  if (!answer.ok) throw new Error(`The photo answered ${answer.status}.`);
  return answer.blob();
}

/** No screenshots while this shows; afterwards the person's own settings hold again. */
function useSecureScreen(): void {
  useEffect(() => {
    if (!isNativeShell()) return;
    ZorvaRuntime.setSecure({ on: true }).catch(() => {
      // The photo shows all the same; nothing else can be done about it here.
    });
    return syncSecureScreen;
  }, []);
}
