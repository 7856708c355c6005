/*
 * Reads an amount and a number of people as text and shows what each has to pay. Both fields go
 * unparsed to `splitAmount` at the press of the button, and its result decides between the shares
 * and an alert.
 */
import { useState } from "react";
import { Alert, Next, Pair, Reading, Results, Step } from "../kit/face";
import { inMoney } from "../kit/money";
import { useOutcome } from "../kit/outcome";
import { TextField } from "../kit/TextField";
import { type Split, splitAmount } from "./split";
import "./basics.css";

/** Divides what several people have to pay. */
export function SplitExpenseTool() {
  const [amount, setAmount] = useState("");
  const [people, setPeople] = useState("");
  // Undefined as a finished value means that the input was refused, which is different from not
  // having calculated yet.
  const shares = useOutcome<Split | undefined>({ of: [amount, people] });
  return (
    <>
      <Step>
        <Pair>
          <TextField label="المبلغ" dir="ltr" inputMode="decimal" maxLength={12} value={amount} onChange={setAmount} />
          <TextField
            label="عدد الأشخاص"
            dir="ltr"
            inputMode="numeric"
            maxLength={2}
            value={people}
            onChange={setPeople}
          />
        </Pair>
        <Next onClick={() => shares.run(() => splitAmount(amount, people))}>احسب الحصص</Next>
      </Step>
      <Results>
        {shares.is === "done" &&
          (shares.value ? <Shares {...shares.value} /> : <Alert>اكتب مبلغ أكبر من صفر وعدد بين ٢ و٥٠.</Alert>)}
      </Results>
    </>
  );
}

/**
 * Amounts are in cents. For 100 among 3, base is 3333 and remainder 1, so one person pays 3334 and
 * two pay 3333, which makes 10000 again.
 */
function Shares({ count, base, remainder, total }: Split) {
  return (
    <Reading>
      <p className="dt-shares">
        {remainder > 0 ? (
          <>
            <Share people={remainder} cents={base + 1} /> و<Share people={count - remainder} cents={base} />.
          </>
        ) : (
          <>
            حصة كل شخص: <Money cents={base} />.
          </>
        )}
        <small>
          المجموع: <Money cents={total} />
        </small>
      </p>
    </Reading>
  );
}

/**
 * `bdi` keeps the count and the amount in their own order inside the right-to-left sentence.
 */
const Share = ({ people, cents }: { people: number; cents: number }) => (
  <bdi>
    {people} × {inMoney(cents)}
  </bdi>
);
const Money = ({ cents }: { cents: number }) => <bdi>{inMoney(cents)}</bdi>;
