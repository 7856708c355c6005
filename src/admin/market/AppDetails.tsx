/*
 * Shows one market app in a dialog, with its icon, source, size and downloads, and a button to get
 * it. It holds no state: the parent does the downloading and closing and says through the props
 * how the button stands.
 */
import { BadgeCheck, Download, TriangleAlert, UsersRound } from "lucide-react";
import { formatBytes } from "../../settings/language/format";
import { Pill } from "../../ui/buttons";
import { Dialog } from "../../ui/Dialog";
import { noI18n } from "../../ui/noI18n";
import { Said } from "../kit/marks";
import { Loads, MarketAppIcon, Words } from "./appParts";
import type { MarketApp } from "./market";

/**
 * `isBarred` and `isLoading` both disable the button, but only `isLoading` changes its icon and
 * text. The dialog itself gives no reason for a barred app.
 */
interface AppDetailsProps {
  app: MarketApp;
  isBarred: boolean;
  isLoading: boolean;
  onDownload(): void;
  onClose(): void;
}

export function AppDetails({ app, isBarred, isLoading, onDownload, onClose }: AppDetailsProps) {
  // Any store other than "official" is treated as the users' one, with the publisher's name and
  // the warning.
  const isOfficial = app.store === "official";
  // Version, package and description are left out when empty. `bdi` keeps the version and the
  // package name from being reordered by the Arabic around them.
  return (
    <Dialog title={app.name} titleRaw onClose={onClose}>
      <div className="zv-app-who">
        <MarketAppIcon app={app} size={72} />
        <div>
          <p>
            {isOfficial ? <BadgeCheck /> : <UsersRound />}
            <span>{isOfficial ? "المتجر الرسمي" : "متجر المستخدمين"}</span>
            {!isOfficial && <Words>{app.publisher?.name}</Words>}
          </p>
          <p>
            {app.version && (
              <>
                <bdi {...noI18n(true)}>{`v${app.version}`}</bdi>
                {" · "}
              </>
            )}
            {formatBytes(app.size)}
            {" · "}
            <Loads of={app} />
          </p>
          {app.package && (
            <p>
              <bdi dir="ltr" {...noI18n(true)}>
                {app.package}
              </bdi>
            </p>
          )}
        </div>
      </div>
      {app.description && (
        <p className="zv-app-about" dir="auto" {...noI18n(true)}>
          {app.description}
        </p>
      )}
      {!isOfficial && (
        <Said icon={<TriangleAlert />} tone="warn">
          تطبيق من ناشر مستقل، راجعه فريق زورفا قبل النشر. ثبّته على مسؤوليتك.
        </Said>
      )}
      <Pill
        kind="main"
        className="zv-app-get"
        icon={isLoading ? <span className="id-loader" aria-hidden="true" /> : <Download />}
        disabled={isLoading || isBarred}
        onClick={onDownload}
      >
        {isLoading ? "جارٍ التنزيل…" : "تنزيل وتثبيت"}
      </Pill>
    </Dialog>
  );
}
