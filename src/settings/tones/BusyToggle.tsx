import { MinusCircle } from "lucide-react";
import { useEffect, useState } from "react";
import { api } from "../../core/app";
import { errorText } from "../../core/errors/text";
import type { ServerProfile } from "../../core/records";
import { Row } from "../../ui/rows";

const BUSY_MINUTES = 120;

/** For two hours, friends see that one is busy and their calls don't ring. */
export function BusyToggle() {
  const [isBusy, setIsBusy] = useState(false);
  const [isKnown, setIsKnown] = useState(false);
  const [error, setError] = useState("");

  useEffect(() => {
    let gone = false;
    api<{ profile?: ServerProfile }>("/profile")
      .then(
        ({ profile }) => gone || setIsBusy(Boolean(profile?.busy)),
        () => {}, // off, until the person says otherwise
      )
      .then(() => gone || setIsKnown(true));
    return () => {
      gone = true;
    };
  }, []);

  const change = async () => {
    const busy = !isBusy;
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
      disabled={!isKnown}
      onClick={() => void change()}
    />
  );
}
