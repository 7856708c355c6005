/*
 * Shows the line being heard in large above the full list, both following the same player. Hiding
 * the large line leaves the list as it is.
 */
import { useState } from "react";
import { TickBox } from "../../ui/choosing";
import { noI18n } from "../../ui/noI18n";
import { Made } from "../kit/face";
import { type CaptionToolProps, Segments, useCurrentSegment } from "./Segments";
import "./captions.css";

/** Shows what is said while the recording plays. */
export function LiveCaptions(props: CaptionToolProps) {
  const [isShown, setShown] = useState(true);
  return (
    <>
      {isShown && <LiveLine {...props} />}
      <TickBox checked={isShown} onChange={setShown}>
        اعرض النص مع التشغيل
      </TickBox>
      <Made title="مقاطع التفريغ">
        <Segments {...props} />
      </Made>
    </>
  );
}

/**
 * Apart from LiveCaptions so that the frequent redraws from useCurrentSegment stay in here, and
 * end when it is hidden. Between two lines there may be no current segment, hence the other
 * sentence.
 */
function LiveLine(props: CaptionToolProps) {
  const current = useCurrentSegment(props);
  return (
    <section className="dt-caption" aria-label="النص في هذا الوقت">
      {current ? (
        <p dir="auto" {...noI18n(true)}>
          {current.text}
        </p>
      ) : (
        <p className="is-none">ما في جملة بهالوقت.</p>
      )}
    </section>
  );
}
