/*
 * Builds the rows, sections, panels, notes and radio lists that screens are put together from. Row
 * is the centre: a click handler decides between a button and a plain block, then choiceState and
 * EndMark read the same props, one for the role that assistive technology hears, the other for the
 * mark drawn at the end. Choices turns options into such rows, takes the chosen id as a prop and
 * hands a click back through onChange. Nothing here keeps state, so a switch, tick or fold changes
 * when the caller passes new props.
 */
import { Check, ChevronDown, ChevronLeft } from "lucide-react";
import type { AriaAttributes, ReactNode } from "react";
import { Count } from "./Count";
import { noI18n as mark } from "./noI18n";
import "./rows.css";

type Direction = "ltr" | "rtl" | "auto";

export interface RowProps {
  icon?: ReactNode;
  /** an avatar or any other element in place of the icon */
  lead?: ReactNode;
  title: ReactNode;
  hint?: ReactNode;
  value?: ReactNode;
  /** Without it the row is a plain block. */
  onClick?: () => void;
  tone?: "danger" | undefined;
  /**
   * A number is drawn by Count, a string as it stands; an empty string draws nothing.
   */
  badge?: number | string | undefined;
  trailing?: ReactNode;
  /** makes the row a switch */
  checked?: boolean | undefined;
  /** makes the row one choice of several, or with `multi` one of many */
  selected?: boolean | undefined;
  multi?: boolean;
  /** makes the row unfold what follows it */
  expanded?: boolean | undefined;
  popup?: AriaAttributes["aria-haspopup"];
  /**
   * Reaches the button alone: a row without onClick ignores it, as it does popup and ariaLabel.
   */
  disabled?: boolean | undefined;
  /**
   * On unless set to false, and it matters just for a clickable row that has no checked, selected
   * or expanded.
   */
  chevron?: boolean;
  className?: string;
  titleDir?: Direction | undefined;
  hintDir?: Direction | undefined;
  /** what is never translated: the whole row, its texts, or one of them */
  noI18n?: boolean | "text" | "title" | "hint" | undefined;
  ariaLabel?: string | undefined;
}

export function Row(props: RowProps) {
  const { icon, lead, title, hint, value, onClick, badge, trailing, selected, expanded, noI18n } = props;
  const classes = [
    "zv-row",
    props.tone === "danger" && "is-danger",
    selected && "is-selected",
    expanded && "is-open",
    !onClick && "is-static",
    props.className,
  ];
  // Conditions that fail leave false or undefined in the list, and the filter drops them: a plain
  // row with no extras ends as "zv-row is-static".
  const className = classes.filter(Boolean).join(" ");
  const content = (
    <>
      {lead ? (
        <span className="zv-lead">{lead}</span>
      ) : (
        icon && (
          <span className="zv-ico" aria-hidden="true">
            {icon}
          </span>
        )
      )}
      <span className="zv-txt" {...mark(noI18n === "text")}>
        <b data-tpl="" {...mark(noI18n === "title")}>
          {isolated(title, props.titleDir)}
        </b>
        {isGiven(hint) && (
          <small data-tpl="" {...mark(noI18n === "hint")}>
            {isolated(hint, props.hintDir)}
          </small>
        )}
      </span>
      {isGiven(value) && (
        <span className="zv-value" data-tpl="">
          {value}
        </span>
      )}
      {typeof badge === "number" ? <Count of={badge} /> : badge && <b className="zv-badge zv-lean">{badge}</b>}
      {trailing}
      <EndMark {...props} />
    </>
  );
  // The plain block gets no role and no aria state, while its content, end mark included, is the
  // same as in the button.
  if (!onClick)
    return (
      <div className={className} {...mark(noI18n === true)}>
        {content}
      </div>
    );
  // The explicit button type keeps a row inside a form from submitting it, as with the choices in
  // a form. States that are undefined leave their attributes out, so a row that does not unfold
  // never claims to be collapsed. The handler is wrapped so that the click event does not reach it
  // as an argument.
  return (
    <button
      type="button"
      className={className}
      {...choiceState(props)}
      aria-expanded={expanded}
      aria-haspopup={props.popup}
      aria-label={props.ariaLabel}
      disabled={props.disabled}
      onClick={() => onClick()}
      {...mark(noI18n === true)}
    >
      {content}
    </button>
  );
}

/**
 * Tests for undefined and not for truth, because false is a real state: checked false is a switch
 * that is off. When both are given checked wins over selected. With neither the result is
 * undefined, and spreading that adds nothing to the button.
 */
function choiceState({ checked, selected, multi }: RowProps) {
  if (checked !== undefined) return { role: "switch", "aria-checked": checked };
  if (selected !== undefined) return { role: multi ? "checkbox" : "radio", "aria-checked": selected };
}

/**
 * Asks in the same order as choiceState, checked before selected, so the drawn mark fits the
 * announced role. Expanded comes next and the plain chevron last: a row with selected and expanded
 * shows a tick and no fold arrow. An unselected row still gets its empty tick element, without the
 * check inside.
 */
function EndMark({ onClick, checked, selected, expanded, chevron = true }: RowProps) {
  if (checked !== undefined) return <Switch on={checked} />;
  if (selected !== undefined)
    return (
      <span className={selected ? "zv-tick is-on" : "zv-tick"} aria-hidden="true">
        {selected && <Check />}
      </span>
    );
  if (!onClick) return null;
  if (expanded !== undefined) return <ChevronDown className="zv-chev zv-fold" />;
  return chevron ? <ChevronLeft className="zv-chev" /> : null;
}

/**
 * Zero counts as content: a value of 0 gets its proper span, where a plain truth test would skip
 * the span and let React print a bare 0.
 */
function isGiven(content: ReactNode): boolean {
  return content !== undefined && content !== null && content !== false && content !== "";
}

/** `bdi` keeps the text's own direction while the line keeps the interface's alignment. */
function isolated(content: ReactNode, dir: Direction | undefined): ReactNode {
  return dir ? <bdi dir={dir}>{content}</bdi> : content;
}

/**
 * Just a picture, hidden from assistive technology: the role and state belong to the button around
 * it.
 */
export function Switch({ on }: { on: boolean }) {
  return (
    <span className={on ? "zv-switch is-on" : "zv-switch"} aria-hidden="true">
      <i />
    </span>
  );
}

interface SectionProps {
  title?: ReactNode;
  hint?: ReactNode;
  /** beside the title; not shown without one */
  end?: ReactNode;
  children?: ReactNode;
}

/**
 * The hint goes below the children here, while PanelSection puts it first inside its panel. The
 * head wrapper appears when there is both a title and an end; a title alone stands directly in the
 * section.
 */
export function Section({ title, hint, end, children }: SectionProps) {
  const heading = title && <GroupHeading>{title}</GroupHeading>;
  return (
    <section className="zv-block">
      {heading && end ? (
        <div className="zv-block-head">
          {heading}
          {end}
        </div>
      ) : (
        heading
      )}
      {children}
      {hint && <Note>{hint}</Note>}
    </section>
  );
}

function GroupHeading({ children }: { children: ReactNode }) {
  return (
    <h2 className="zv-group-h" data-tpl="">
      {children}
    </h2>
  );
}

interface GroupProps {
  title?: ReactNode;
  hint?: ReactNode;
  className?: string;
  children?: ReactNode;
}

export function PanelSection({ title, hint, className, children }: GroupProps) {
  return (
    <section className="zv-block">
      {title && <GroupHeading>{title}</GroupHeading>}
      <Panel className={className}>
        {hint && <Note>{hint}</Note>}
        {children}
      </Panel>
    </section>
  );
}

/**
 * The empty default and the trim keep the class tidy: without a className it is "zv-group", with
 * no "undefined" and no trailing space.
 */
export function Group({ title, hint, className = "", children }: GroupProps) {
  return (
    <Section title={title} hint={hint}>
      <div className={`zv-group ${className}`.trim()}>{children}</div>
    </Section>
  );
}

export function FlatGroup({ children }: { children?: ReactNode }) {
  return <div className="zv-group is-flat">{children}</div>;
}

export function SubHeading({ children }: { children?: ReactNode }) {
  return (
    <h3 className="zv-sub" data-tpl="">
      {children}
    </h3>
  );
}

export function Panel({ className = "", children }: { className?: string | undefined; children?: ReactNode }) {
  return <div className={`zv-panel ${className}`.trim()}>{children}</div>;
}

interface NoteProps {
  tone?: "error" | undefined;
  dir?: Direction | undefined;
  children?: ReactNode;
}

/**
 * The alert role lets a screen reader speak an error when it appears; an ordinary note gets no
 * role and stays silent.
 */
export function Note({ tone, dir, children }: NoteProps) {
  const isError = tone === "error";
  return (
    <p className={isError ? "zv-note is-error" : "zv-note"} role={isError ? "alert" : undefined} dir={dir} data-tpl="">
      {children}
    </p>
  );
}

export interface Choice<Id extends string | number> {
  id: Id;
  icon?: ReactNode;
  title: ReactNode;
  hint?: ReactNode;
  disabled?: boolean;
}

interface ChoicesProps<Id extends string | number> {
  value: Id | undefined;
  options: readonly Choice<Id>[];
  /**
   * NoInfer keeps the handler out of the inference: Id comes from value and options, and the
   * handler has to accept what they yield.
   */
  onChange(id: NoInfer<Id>): void;
  label: string;
  disabled?: boolean;
}

/**
 * Each row gets selected as a plain boolean, so each is a radio, even when value is undefined and
 * none is ticked. A click on the chosen row reports its id again. Ids serve as React keys and must
 * differ within one list. An option is disabled by its own flag or by that of the whole list.
 */
export function Choices<Id extends string | number>({ value, options, onChange, label, disabled }: ChoicesProps<Id>) {
  return (
    <div className="zv-choices" role="radiogroup" aria-label={label}>
      {options.map((option) => (
        <Row
          key={option.id}
          icon={option.icon}
          title={option.title}
          hint={option.hint}
          selected={option.id === value}
          disabled={disabled || option.disabled}
          onClick={() => onChange(option.id)}
        />
      ))}
    </div>
  );
}
