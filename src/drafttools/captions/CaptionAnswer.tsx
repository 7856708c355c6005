/*
 * Searches the recording's caption segments for a question or phrase and quotes the one found,
 * word for word. The search runs at the press of the button and takes the player's position along
 * with the question. A result comes with a control for going to the start of its segment.
 */
import { useState } from "react";
import { type CaptionSegment, findCaptionSegment } from "../../media/speech/captions";
import { Area } from "../kit/draft";
import { Hint, Made, Next, Quote, Reading, Results, Step } from "../kit/face";
import { Moment, Moments } from "../kit/moments";
import { useOutcome } from "../kit/outcome";
import { type CaptionToolProps, secondsOf } from "./Segments";

const LONGEST = 100;

/** Finds the line that answers a question about the recording. */
export function CaptionAnswer({ segments, player }: CaptionToolProps) {
  const [question, setQuestion] = useState("");
  // A finished search may hold undefined, which means that no segment matched and shows a message
  // instead of a quote.
  const answer = useOutcome<CaptionSegment | undefined>({ of: [question] });
  // The player counts in seconds, the search gets whole milliseconds: 12.3456 becomes 12346.
  // Without a player the position is 0.
  const search = () => findCaptionSegment(segments, question, Math.round((player?.currentTime ?? 0) * 1000));
  return (
    <Made>
      <Step>
        <Area
          label="السؤال أو العبارة"
          placeholder="شو انقال هون؟"
          rows={2}
          maxLength={LONGEST}
          value={question}
          onChange={setQuestion}
        />
        <Next disabled={!question.trim()} onClick={() => answer.run(search)}>
          ابحث بجمل التسجيل
        </Next>
      </Step>
      <Results>
        {answer.is === "done" && (
          <Made title="الجواب من النص المختار">
            {answer.value ? (
              <>
                <Hint>من التفريغ، بدون إعادة صياغة:</Hint>
                <Quote>{answer.value.text}</Quote>
                <Moments>
                  <Moment player={player} second={answer.value.startMs / 1000}>
                    اذهب للمقطع <bdi>{secondsOf(answer.value)}</bdi> ث
                  </Moment>
                </Moments>
              </>
            ) : (
              <Reading>ما في مقطع مطابق بالنص المرفق. ما منخمّن جواب.</Reading>
            )}
          </Made>
        )}
      </Results>
    </Made>
  );
}
