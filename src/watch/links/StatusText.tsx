import { Fragment } from "react";
import { splitStatusText } from "./status";

/** A status whose sentences are translated one by one. */
export function StatusText({ text }: { text: string }) {
  return splitStatusText(text).map((sentence, index) => (
    <Fragment key={sentence}>
      {index > 0 && " "}
      <span data-tpl="">{sentence}</span>
    </Fragment>
  ));
}
