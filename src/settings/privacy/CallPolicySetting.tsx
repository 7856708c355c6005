/*
 * Lets the person choose who may call them and keeps that choice on the server. The choices stay
 * disabled until the first answer or failure, and a new choice shows at once while its request is
 * still under way.
 */
import { useState } from "react";
import { api } from "../../core/app";
import type { CallPolicy } from "../../core/records";
import { type Choice, Choices, Note, Section } from "../../ui/rows";
import { useLoading } from "../../ui/useLoading";

export const CALL_POLICIES: readonly Choice<CallPolicy>[] = [
  { id: "friends", title: "أصدقائي فقط", hint: "حساب خاص: لا يتصل بك إلا من أضفتهم" },
  { id: "everyone", title: "أي شخص", hint: "حساب عام: يستطيع من يعرف اسم المستخدم أن يتصل بك" },
  { id: "nobody", title: "لا أحد", hint: "لا تصلك أي مكالمات" },
];

export function CallPolicySetting() {
  const [policy, setPolicy] = useState<CallPolicy>();
  const [isGuess, setIsGuess] = useState(false);
  const [error, setError] = useState("");

  const load = async () => {
    const answer = await api<{ policy: CallPolicy }>("/call-policy").catch(() => undefined);
    // A failed request falls back to "friends", and `isGuess` tells `useLoading` that this value
    // did not come from the server.
    setPolicy(answer?.policy ?? "friends");
    setIsGuess(!answer);
  };
  useLoading(load, isGuess);

  const choose = async (next: CallPolicy) => {
    setPolicy(next);
    setError("");
    try {
      await api("/call-policy", { policy: next });
    } catch {
      // Goes back only if the failed choice is still the one shown. Say "everyone" fails after the
      // person has moved on to "nobody": `now` differs from `next`, so "nobody" stays.
      setPolicy((now) => (now === next ? policy : now));
      setError("تعذر حفظ الخيار.");
    }
  };

  return (
    <Section title="من يستطيع الاتصال بي" hint="تنطبق على المكالمات الصوتية والمرئية">
      <Choices
        label="من يستطيع الاتصال بي"
        options={CALL_POLICIES}
        value={policy}
        disabled={policy === undefined}
        onChange={(next) => void choose(next)}
      />
      {error && <Note tone="error">{error}</Note>}
    </Section>
  );
}
