import { Hammer } from "lucide-react";
import { EmptyState } from "../../ui/states";

/** A page whose content is still to come. */
export function NotYet() {
  return <EmptyState icon={<Hammer size={28} />} title="هذا القسم قيد التجهيز." />;
}
