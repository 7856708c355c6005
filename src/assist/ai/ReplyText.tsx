import { Copy } from "lucide-react";
import { noI18n } from "../../ui/noI18n";
import { replyParts } from "./thread";

/** A reply's paragraphs, with its code to be copied. */
export function ReplyText({ text }: { text: string }) {
  return replyParts(text).map(({ kind, text, language }, index) =>
    kind === "text" ? (
      // biome-ignore lint/suspicious/noArrayIndexKey: a reply never changes
      <p key={index} dir="auto" {...noI18n(true)}>
        {text}
      </p>
    ) : (
      // biome-ignore lint/suspicious/noArrayIndexKey: a reply never changes
      <div key={index} className="ai-code">
        <header>
          <span {...noI18n(true)}>{language || "code"}</span>
          <button type="button" aria-label="نسخ الكود" data-ui="" onClick={() => copy(text)}>
            <Copy />
            <span data-ui="">نسخ</span>
          </button>
        </header>
        <pre dir="ltr" {...noI18n(true)}>
          {text}
        </pre>
      </div>
    ),
  );
}

function copy(text: string): void {
  navigator.clipboard?.writeText(text).catch(() => {
    // It can still be marked by hand.
  });
}
