import type { ReactNode } from "react";
import "./group.css";

/** Fields that belong together, under their name. */
export const Group = ({ title, children }: { title: ReactNode; children: ReactNode }) => (
  <fieldset className="dt-group">
    <legend data-tpl="">{title}</legend>
    {children}
  </fieldset>
);
