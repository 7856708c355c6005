/*
 * Shows and switches the person's busy state, which the server keeps. `load` reads it from the
 * profile and `change` posts the new value. While it is on, the state is read again every minute,
 * because it runs out on the server without the app being told.
 */
import { MinusCircle } from "lucide-react";
import { useEffect, useEffectEvent, useState } from "react";
import { api, device } from "../../core/app";
import { errorText } from "../../core/errors/text";
import { everyVisible } from "../../core/everyVisible";
import type { ServerProfile } from "../../core/records";
import { Row } from "../../ui/rows";
import { useLoading } from "../../ui/useLoading";

const BUSY_MINUTES = 120;
const LOOK_MS = 60_000;

/** For two hours, friends see that one is busy and their calls don't ring. */
export function BusyToggle() {
  const [isBusy, setIsBusy] = useState(false);
  const [isAsked, setIsAsked] = useState(false);
  const [isGuess, setIsGuess] = useState(false);
  const [error, setError] = useState("");

  const load = async () => {
    // A failed request becomes undefined, so a refresh without an answer leaves the switch as it
    // was.
    const answer = await api<{ profile?: ServerProfile }>("/profile").catch(() => undefined);
    // Without an answer it is off, until the person says otherwise.
    if (answer) setIsBusy(Boolean(answer.profile?.busy));
    // Set after a failure too; otherwise the row would stay disabled while offline.
    setIsAsked(true);
    setIsGuess(!answer);
  };
  useLoading(load, isGuess);
  // It ends by itself.
  const look = useEffectEvent(() => void load());
  // `look` reaches the latest `load`, so the timer restarts only when the state flips.
  useEffect(() => (isBusy ? everyVisible(device, () => look(), LOOK_MS) : undefined), [isBusy]);

  const change = async () => {
    const busy = !isBusy;
    // Shown before the server has answered, and turned back below if the request fails.
    setIsBusy(busy);
    setError("");
    try {
      await api("/calls", { action: "availability", busy, minutes: BUSY_MINUTES });
    } catch (failure) {
      setIsBusy(!busy);
      setError(errorText(failure, "تعذر تغيير الحالة."));
    }
  };
  const hint = isBusy
    ? "تظهر «مشغول» لأصدقائك لمدة ساعتين، ولن ترن مكالماتهم عندك."
    : "فعّلها عندما لا تريد استقبال مكالمات.";
  return (
    <Row
      icon={<MinusCircle />}
      title="مشغول"
      hint={error || hint}
      checked={isBusy}
      disabled={!isAsked}
      onClick={() => void change()}
    />
  );
}
