import type { ReactNode } from "react";
import { Group } from "../kit/group";
import { LocalTimeField } from "../kit/LocalTimeField";
import type { TypedWindow } from "./windows";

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
