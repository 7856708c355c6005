import type { LucideIcon } from "lucide-react";
import { type ComponentProps, type ReactNode, useEffect, useRef } from "react";
import type { MessagePayload } from "../../core/records";
import { whileOnScreen } from "../../ui/nearScreen";
import { noI18n } from "../../ui/noI18n";
import type { Card } from "./card";
import "./CardFrame.css";

// What all cards in a bubble have in common.

interface CardFrameProps {
  type?: MessagePayload["type"];
  /** asks for its news while it is on the screen */
  follow?: Pick<Card, "follow"> | false;
  error?: string;
  /** the message's time joins the last line */
  endsInLine?: boolean;
  children: ReactNode;
}

export function CardFrame({ type, follow, error, endsInLine, children }: CardFrameProps) {
  const root = useRef<HTMLDivElement>(null);
  useEffect(() => {
    if (follow && root.current) return whileOnScreen(root.current, follow.follow);
  }, [follow]);
  const classes = type ? `v2-message-card v2-message-${type}` : "v2-message-card";
  return (
    <div ref={root} className={endsInLine && !error ? `${classes} ends-in-line` : classes}>
      {children}
      {error && (
        <p className="v2-card-error" role="alert" data-ui="">
          {error}
        </p>
      )}
    </div>
  );
}

export function CardTitle({ Icon, title }: { Icon: LucideIcon; title: string }) {
  return (
    <h3 className="v2-card-title">
      <Icon aria-hidden="true" />
      <b dir="auto" {...noI18n(true)}>
        {title}
      </b>
    </h3>
  );
}

/** Stands in `v2-card-acts`, as links do. */
export function CardButton({ children, ...button }: ComponentProps<"button">) {
  return (
    <button type="button" data-ui="" {...button}>
      {children}
    </button>
  );
}
