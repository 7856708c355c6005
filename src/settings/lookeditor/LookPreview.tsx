/*
 * Draws a fixed sample conversation with the draft's theme, wallpaper and colours. It keeps no
 * state: each change of the draft draws it again. The colour section measures its bubbles, so it
 * needs a sent and a received one under these class names.
 */
import { CheckCheck } from "lucide-react";
import { ChatWall } from "../chatlook/ChatWall";
import { lookProps } from "../chatlook/paint";
import { themedProps } from "../gallery/preview";
import { prefersLight } from "../prefs/prefs";
import type { LookDraft } from "./useLookDraft";
import "../../ui/bubble.css";

/** A small chat in the look that is being made. */
export function LookPreview({ painted, file, theme }: LookDraft) {
  // The theme sits on the outer element and the look on the inner one, so the look's own colours
  // can override what is inherited. As an image with a label, the sample is announced as one thing
  // and its messages are not read out as real ones.
  return (
    <div
      className="zv-themed"
      data-style={theme.style === "calm" ? "calm" : "lux"}
      {...themedProps(theme, theme.scheme === "light" || prefersLight())}
    >
      <div className="v2-look" role="img" aria-label="معاينة مباشرة" {...lookProps(painted)}>
        <ChatWall painted={painted} file={file} />
        <div className="zv-date">
          <span />
          <time>اليوم</time>
          <span />
        </div>
        <article className="v2-bubble ends-run">
          <p data-ui="">أهلاً، كيف تبدو المحادثة الآن؟</p>
          <footer>
            <time>9:41</time>
          </footer>
        </article>
        <article className="v2-bubble mine ends-run is-turn">
          <p data-ui="">هكذا ستظهر رسائلك بعد الحفظ.</p>
          <footer>
            <time>9:42</time>
            <span className="v2-receipt read">
              <CheckCheck size={15} />
            </span>
          </footer>
        </article>
        <article className="v2-bubble ends-run is-turn">
          <p data-ui="">ممتاز 👌</p>
          <footer>
            <time>9:42</time>
          </footer>
        </article>
      </div>
    </div>
  );
}
