import type { ComponentProps, ReactNode } from "react";
import { ChoiceBar } from "../../ui/choosing";
import "./group.css";

/** Fields that belong together, under their name. */
export const Group = ({ title, children }: { title: ReactNode; children: ReactNode }) => (
  <fieldset className="dt-group">
    <legend data-tpl="">{title}</legend>
    {children}
  </fieldset>
);

/** One of a few that don't say by themselves what they are about. */
export const Choice = <Id extends string | number>(props: ComponentProps<typeof ChoiceBar<Id>>) => (
  <div className="zv-fieldwrap">
    <span aria-hidden="true">{props.label}</span>
    <ChoiceBar {...props} />
  </div>
);
