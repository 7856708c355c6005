/*
 * Edits a start and an end as two local times in one group. The parent owns the pair: each edit
 * sends up a copy with the other side kept, and an empty string marks a side not yet filled.
 */
import type { ReactNode } from "react";
import { Group } from "./group";
import { LocalTimeField } from "./LocalTimeField";

/** From one local time to another, as two fields hold them. */
export interface TypedWindow {
  start: string;
  end: string;
}

export const NO_WINDOW: TypedWindow = { start: "", end: "" };
/**
 * Order isn't checked: an end before its start counts as filled too.
 */
export const isFilled = ({ start, end }: TypedWindow): boolean => start !== "" && end !== "";

interface WindowFieldsProps {
  label: string;
  pair: TypedWindow;
  onChange(pair: TypedWindow): void;
  /** what else belongs to the window */
  children?: ReactNode;
}

export const WindowFields = ({ label, pair, onChange, children }: WindowFieldsProps) => (
  <Group title={label}>
    <LocalTimeField label={`${label} من`} value={pair.start} onChange={(start) => onChange({ ...pair, start })} />
    <LocalTimeField label={`${label} إلى`} value={pair.end} onChange={(end) => onChange({ ...pair, end })} />
    {children}
  </Group>
);
