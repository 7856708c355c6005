/*
 * Edits a poll's question and its list of options in the draft. Options are told apart by key
 * rather than by position, so removing one from the middle leaves the text and focus of the others
 * in place. The buttons keep the count between OPTIONS_MIN and OPTIONS_MAX.
 */
import { Plus, X } from "lucide-react";
import { useEffect, useRef } from "react";
import { Field } from "../../../ui/fields";
import { OPTIONS_MAX, OPTIONS_MIN } from "./draft";
import type { FieldsProps } from "./form";
import "./PollFields.css";

export function PollFields({ draft, onChange }: FieldsProps) {
  const { question, options } = draft;
  const list = useRef<HTMLDivElement>(null);
  // A ref rather than state, since noting that an option was added needs no render of its own.
  const wasAdded = useRef(false);
  // Without dependencies this runs after every render, once the new input is in the document. The
  // flag limits focusing to a render after add, so typing elsewhere doesn't lose the focus.
  useEffect(() => {
    if (wasAdded.current) list.current?.querySelector<HTMLElement>(":scope > div:last-of-type input")?.focus();
    wasAdded.current = false;
  });

  const add = () => {
    wasAdded.current = true;
    // One above the highest key avoids a clash after a removal: keys 0 and 2 lead to 3, whereas
    // the length would give 2 again. The list must not be empty, as Math.max of nothing is
    // -Infinity.
    const key = 1 + Math.max(...options.map((option) => option.key));
    onChange({ options: [...options, { key, text: "" }] });
  };
  const write = (key: number, text: string) =>
    onChange({ options: options.map((option) => (option.key === key ? { key, text } : option)) });

  return (
    <>
      <Field
        label="السؤال"
        aria-label="سؤال الاستطلاع"
        dir="auto"
        autoComplete="off"
        required
        minLength={3}
        maxLength={160}
        value={question}
        onChange={(event) => onChange({ question: event.target.value })}
      />
      <div ref={list} className="poll-options">
        {options.map(({ key, text }, index) => (
          <div key={key}>
            <label>
              <span data-tpl="">{`الخيار ${index + 1}`}</span>
              <input
                aria-label={`خيار الاستطلاع ${index + 1}`}
                dir="auto"
                autoComplete="off"
                required
                maxLength={80}
                value={text}
                onChange={(event) => write(key, event.target.value)}
              />
            </label>
            {options.length > OPTIONS_MIN && (
              <button
                type="button"
                aria-label={`إزالة الخيار ${index + 1}`}
                onClick={() => onChange({ options: options.filter((option) => option.key !== key) })}
              >
                <X />
              </button>
            )}
          </div>
        ))}
        {options.length < OPTIONS_MAX && (
          <button type="button" className="poll-more" onClick={add}>
            <Plus />
            إضافة خيار
          </button>
        )}
      </div>
    </>
  );
}
