import type { ReactNode } from "react";
import { noI18n } from "../../ui/noI18n";
import { Row, type RowProps } from "../../ui/rows";
import { Facts, LiveMark, type LiveState } from "./marks";
import "./rows.css";

/** A row of a table in two lines: what it is, and at its end how much (`badge`) over when (`value`). */
export function FactRow({ className = "", ...row }: RowProps) {
  return <Row className={`zv-fact ${className}`.trim()} {...row} />;
}

interface FoldRowProps extends RowProps {
  isOpen: boolean;
  onToggle(): void;
}

/** A row that unfolds what follows it. */
export function FoldRow({ isOpen, onToggle, children, ...row }: FoldRowProps & { children: ReactNode }) {
  return (
    <>
      <FactRow {...row} expanded={isOpen} onClick={onToggle} />
      {isOpen && <div className="zv-more">{children}</div>}
    </>
  );
}

interface PersonRowProps extends Pick<RowProps, "onClick" | "trailing" | "selected" | "disabled" | "value" | "lead"> {
  name: string;
  username?: string | undefined;
  /** what else is known, each in the person's language: the role, when they were seen */
  facts?: readonly string[];
  live?: LiveState | undefined;
}

/** Somebody in a list of the staff's. A long user name gives way, the row never grows. */
export function PersonRow({ name, username, facts = [], live, ...row }: PersonRowProps) {
  const handle = username && (
    <bdi key="handle" dir="ltr" {...noI18n(true)}>
      {`@${username}`}
    </bdi>
  );
  return (
    <Row
      {...row}
      className="zv-person"
      icon={live && <LiveMark state={live} />}
      title={name || username}
      titleDir="auto"
      noI18n="title"
      hint={<Facts of={[handle, ...facts]} />}
    />
  );
}
