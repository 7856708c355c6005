/*
 * Tells that the lab is reserved for the administration and offers the way home.
 */
import { Pill } from "../../ui/buttons";

export function ClosedLab({ onHome }: { onHome(): void }) {
  return (
    <section className="v2-card">
      <h2>المختبر مخصص للإدارة</h2>
      <Pill kind="main" onClick={onHome}>
        الرئيسية
      </Pill>
    </section>
  );
}
