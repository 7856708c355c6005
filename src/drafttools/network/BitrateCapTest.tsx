/*
 * Works out a sending cap for a made-up link and tries it on a local WebRTC sender. The chosen
 * link is turned into platform-like statistics, read back as a sample and given to adaptSendCap
 * together with the request and the last cap. tryCap then tells whether the sender kept to the
 * result, and the page shows the cap and that verdict.
 */
import { useState } from "react";
import { device } from "../../core/app";
import { Fact } from "../kit/asides";
import { Hint, Next, Reading, Results, Step } from "../kit/face";
import { Choice } from "../kit/group";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { adaptSendCap, LINKS, parseRequest, readSendStats, statisticsOf } from "./bitrate";
import { tryCap } from "./trialSender";

type Link = keyof typeof LINKS;

const LINK_NAMES = [
  ["weak", "ضعيف"],
  ["fair", "متوسط"],
  ["good", "جيد"],
] as const satisfies [Link, string][];

const VERDICTS = {
  confirmed: "تأكّد سقف WebRTC على المسار التجريبي المحلي.",
  ignored: "السقف انحسب، بس المتصفح ما أكد تطبيقه على المرسل.",
  failed: "السقف التجريبي لا يعني اتصالاً فعلياً؛ ما قدرت أثبّت إعداد WebRTC هون.",
};

/**
 * The cap is in bits a second. It is undefined when none could be worked out, but a trial that
 * fails later still shows its cap.
 */
interface Trial {
  cap: number | undefined;
  verdict: keyof typeof VERDICTS;
}

/** Shows how much a video may send over a bad link, and whether this phone keeps to it. */
export function BitrateCapTest() {
  const [link, setLink] = useState<Link>("weak");
  const [kilobits, setKilobits] = useState("900");
  // Carries over from trial to trial, even when link or request change, because a cap may rise by
  // 15% at most. After 200 on the weak link, the good one gives 229 kbit/s at first and not the
  // 900 asked for.
  const [lastCap, setLastCap] = useState<number>();
  // In bits a second: "900" becomes 900,000. Undefined keeps the button disabled.
  const request = parseRequest(kilobits);
  const trial = useOutcome<Trial>({ of: [link, kilobits] });

  const run = (request: number) =>
    trial.run(async (signal) => {
      // The detour through statistics uses the same reader that would read a real connection.
      const sample = readSendStats(statisticsOf(LINKS[link]));
      const cap = sample && adaptSendCap(sample, request, lastCap);
      if (cap === undefined) return { cap, verdict: "failed" };
      // A sender that answers with another rate gives "ignored"; a trial that throws gives
      // "failed".
      const verdict = await tryCap(device.media, cap).then(
        (isKept) => (isKept ? "confirmed" : "ignored"),
        () => "failed" as const,
      );
      // A trial that was given up must not become the base of the next one.
      if (!signal.aborted) setLastCap(cap);
      return { cap, verdict };
    });
  return (
    <>
      <Step>
        <Hint>اختبار محلي لإعدادات WebRTC بعينات شبكة محسوبة ومسار فيديو مولّد، من دون كاميرا أو اتصال فعلي.</Hint>
        <Choice label="حالة الرابط التجريبية" value={link} options={LINK_NAMES} onChange={setLink} />
        <TextField
          label="السقف بالكيلوبت بالثانية"
          dir="ltr"
          inputMode="numeric"
          maxLength={4}
          value={kilobits}
          onChange={setKilobits}
        />
        <Next disabled={!request || trial.is === "busy"} onClick={() => request && run(request)}>
          اختبر تكيّف السقف محلياً
        </Next>
      </Step>
      <Results>
        {trial.is === "done" && (
          <Reading>
            {trial.value.cap !== undefined && (
              <p>
                السقف المحسوب:{" "}
                <output className="dt-cap" aria-label="سقف الإرسال">
                  {trial.value.cap / 1_000}
                </output>{" "}
                كيلوبت/ث.
              </p>
            )}
            <Fact>{VERDICTS[trial.value.verdict]}</Fact>
          </Reading>
        )}
      </Results>
    </>
  );
}
