/*
 * Shows a poll's question and its options with their counts, and lets a person vote, change the
 * vote or, as its sender, end it. Votes and the closing go to the card, and the results come back
 * through `responses`, which is refreshed while the poll is on the screen. `busy` locks the
 * buttons during a request, and `closed` locks the options for good.
 */
import { ChartColumn, Check } from "lucide-react";
import type { CSSProperties } from "react";
import type { PollPayload } from "../../core/records";
import { ConfirmHost } from "../../ui/ConfirmHost";
import { useConfirm } from "../../ui/Dialog";
import { noI18n } from "../../ui/noI18n";
import { CardFrame, CardTitle } from "./CardFrame";
import type { CardProps } from "./useCard";
import "./PollCard.css";

export function PollCard(props: CardProps<PollPayload>) {
  const { own, card, payload, responses, busy, choosing, error } = props;
  const { question, options, closed } = payload;
  const { counts, mine, total } = responses;
  const confirm = useConfirm();
  // Also decides the layout: without the closing button the last line has room for the message's
  // time.
  const canClose = own && !closed;

  // Closing can't be undone here, so it waits for an explicit yes. The card ignores the request if
  // something else is under way by then.
  const close = async () => {
    const isSure = await confirm.ask({
      title: "إنهاء التصويت في هذا الاستطلاع؟",
      text: "لن يتمكن أحد من التصويت بعد الآن، وتبقى النتائج ظاهرة للجميع.",
      ok: "إنهاء التصويت",
      danger: true,
    });
    if (isSure) card.close();
  };

  return (
    <CardFrame type="poll" follow={card} error={error} endsInLine={!canClose}>
      <CardTitle Icon={ChartColumn} title={question} />
      <small data-ui="">{closed ? "انتهى التصويت" : "اختر إجابة واحدة · يمكنك تغيير اختيارك"}</small>
      {options.map((option, index) => {
        // Counts are empty until the first reply, so an option starts at 0. The bar is drawn only
        // above 0, which also avoids dividing 0 by a total of 0; 3 votes of 4 give a share of
        // 0.75.
        const count = counts[index] ?? 0;
        // The tick and aria-pressed follow `mine`, the answer the server has reported, while
        // `choosing` marks the option just pressed. Both can show at once when a vote is being
        // changed.
        return (
          <button
            // biome-ignore lint/suspicious/noArrayIndexKey: an option is its place
            key={index}
            type="button"
            className={choosing === index ? "v2-poll-option is-choosing" : "v2-poll-option"}
            aria-pressed={mine === index}
            disabled={busy || closed}
            onClick={() => card.vote(index)}
          >
            {count > 0 && <i style={{ "--share": count / total } as CSSProperties} />}
            <span className="v2-poll-tick">{mine === index && <Check />}</span>
            <bdi {...noI18n(true)}>{option}</bdi>
            <b>{count}</b>
          </button>
        );
      })}
      <div className="v2-poll-sum">
        <small data-ui="" data-tpl="">{`المشاركات: ${total}`}</small>
        {canClose && (
          <button type="button" data-ui="" disabled={busy} onClick={close}>
            إنهاء التصويت
          </button>
        )}
      </div>
      <ConfirmHost>{confirm.dialog}</ConfirmHost>
    </CardFrame>
  );
}
