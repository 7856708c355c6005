/*
 * Lets a chosen picture be opened once and then forgets it. The view goes from none to ready, open
 * and closed, and one choice cannot go back from closed. Choosing a picture at any time starts
 * again at ready, even while another is open.
 */
import { Eye } from "lucide-react";
import { useEffect, useState } from "react";
import { device } from "../../core/app";
import { useObjectUrl } from "../../media/files/useObjectUrl";
import { Pill } from "../../ui/buttons";
import { Hint, Next, Results, Said, Step } from "../kit/face";
import { NamedTool } from "../kit/NamedTool";
import { VisualPicker } from "./VisualPicker";

/**
 * Only ready and open carry a file. Once closed, the state has no picture left to open.
 */
type View = { is: "none" } | { is: "ready" | "open"; picture: File } | { is: "closed" };

/** Shows a picture once. What was closed needs to be chosen again. */
export function ViewOnceTool() {
  const [view, setView] = useState<View>({ is: "none" });
  return (
    <NamedTool name="معاينة صورة مرة واحدة">
      <Step>
        <Hint>معاينة محلية بهالجلسة فقط. ما بتمنع تصوير الشاشة أو إعادة اختيار الملف من الجهاز.</Hint>
        <VisualPicker label="اختَر صورة لمرة واحدة" onSelect={([picture]) => setView({ is: "ready", picture })} />
        {view.is === "ready" && (
          <Next icon={<Eye aria-hidden="true" />} onClick={() => setView({ ...view, is: "open" })}>
            افتح مرة واحدة
          </Next>
        )}
      </Step>
      <Results>
        {view.is === "open" && <OpenPicture picture={view.picture} onClose={() => setView({ is: "closed" })} />}
        {view.is === "closed" && <Said>انتهى العرض وما عاد هالاختيار قابل للفتح.</Said>}
      </Results>
    </NamedTool>
  );
}

function OpenPicture({ picture, onClose }: { picture: File; onClose(): void }) {
  const url = useObjectUrl(picture);
  // Hiding the page ends the view just as the button does, and so does a picture that fails to
  // load.
  useEffect(() => device.page.onVisibility((isVisible) => isVisible || onClose()), [onClose]);
  return (
    <>
      <div className="dt-canvas">{url && <img src={url} alt="الصورة المؤقتة" onError={onClose} />}</div>
      <Pill onClick={onClose}>أنه العرض</Pill>
    </>
  );
}
