/*
 * Draws the season's top bar with the brand and two buttons, which open the search and the
 * settings through `place`. It keeps no state. The icon buttons get their names from `aria-label`,
 * while the logo's `alt` is empty because the brand name stands beside it.
 */
import { Search, UserRound } from "lucide-react";
import { place } from "../../state/app";
import "./season.css";

export function EmeraldHeader() {
  return (
    <header className="v2-topbar sk-top zv-shell-top">
      <div className="em-head">
        <div className="em-brand">
          <img src="/brand/zorva-emerald.svg" alt="" width="40" height="40" />
          <b>زورفا</b>
        </div>
        <div className="em-head-tools">
          <button type="button" className="zv-btn" aria-label="بحث في المحادثات" onClick={() => place.openSearch()}>
            <Search />
          </button>
          <button type="button" className="zv-btn" aria-label="حسابي" onClick={() => place.openSettings()}>
            <UserRound />
          </button>
        </div>
      </div>
    </header>
  );
}
