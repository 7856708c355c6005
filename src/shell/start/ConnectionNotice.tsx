import { WifiOff } from "lucide-react";
import { useOnline } from "../../state/online";
import "./ConnectionNotice.css";

/** A strip above the app while the phone has no network. */
export function ConnectionNotice() {
  if (useOnline()) return null;
  return (
    <div className="rc-offline" role="status">
      <WifiOff aria-hidden="true" />
      أنت غير متصل بالإنترنت. الألعاب المحلية متاحة، والتواصل والمشاهدة المشتركة يحتاجان اتصالاً.
    </div>
  );
}
