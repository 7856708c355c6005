import { CardFrame } from "./CardFrame";
import type { Card } from "./card";

/** In the place of what this version of the app can't draw. `follow`: the next answer may bring what it can. */
export const UnknownMessage = ({ follow }: { follow?: Pick<Card, "follow"> | false }) => (
  <CardFrame follow={follow}>
    <p data-ui="">لا تعرض نسختك هذا النوع من الرسائل. حدّث التطبيق لتراه.</p>
  </CardFrame>
);
