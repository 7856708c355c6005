import { Hammer } from "lucide-react";
import type { ComponentType } from "react";
import { type LazyScreen, lazyScreen } from "../ui/lazy";
import { EmptyState } from "../ui/states";

function NotYet() {
  return <EmptyState icon={<Hammer size={28} />} title="هذا القسم قيد التجهيز." />;
}

const standIn = <Props extends object>(component: ComponentType<object>) =>
  lazyScreen<Props>(async () => component as ComponentType<Props>);
/** A page that has no module yet: it says so in one calm line. */
export const notYet = <Props extends object>(): LazyScreen<Props> => standIn<Props>(NotYet);
