/*
 * Lays out one queue entry, with a title, a line of facts and the decision buttons passed as
 * children. The cards for reports, appeals and tickets all share it.
 */
import type { ReactNode } from "react";
import { noI18n } from "../../../ui/noI18n";
import { Decide } from "../../kit/Decide";
import "./moderation.css";

interface QueueCardProps {
  title: string;
  meta: ReactNode;
  /** which of the two people wrote themselves */
  raw?: "title" | "meta" | "both" | undefined;
  /** what can be decided */
  children: ReactNode;
}

export function QueueCard({ title, meta, raw, children }: QueueCardProps) {
  // Asks for `noI18n` on a part when `raw` names it or says "both"; without `raw` neither is
  // marked.
  const isRaw = (part: QueueCardProps["raw"]) => noI18n(raw === part || raw === "both");
  return (
    <section className="zv-q">
      <b dir="auto" data-tpl="" {...isRaw("title")}>
        {title}
      </b>
      <p className="zv-note" dir="auto" data-tpl="" {...isRaw("meta")}>
        {meta}
      </p>
      <Decide>{children}</Decide>
    </section>
  );
}
