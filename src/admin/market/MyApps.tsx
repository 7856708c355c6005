/*
 * Lists the apps the user has handed in, each with its state, the reviewer's note and the deeds
 * open to it. The data comes from the catalog, and both deeds run through the `deeds` passed in,
 * so messages and the reload are settled by the caller. Publishing is only asked for here, through
 * `onPublish`.
 */
import { EyeOff, PackageOpen, Plus, Trash2 } from "lucide-react";
import { api } from "../../core/app";
import { Pill } from "../../ui/buttons";
import { Note, Row } from "../../ui/rows";
import { EmptyState } from "../../ui/states";
import { Decide } from "../kit/Decide";
import type { Deeds } from "../kit/deeds";
import { MarketAppIcon, Words } from "./appParts";
import { type MarketApp, type MarketCatalog, marketAppStateLabel } from "./market";

interface MyAppsProps {
  catalog: MarketCatalog;
  deeds: Deeds;
  onPublish(): void;
}

export function MyApps({ catalog, deeds, onPublish }: MyAppsProps) {
  // A ban of scope "all" hides both the button and the note about closed publishing. With no ban,
  // or one on downloads only, `communityOpen` decides which of the two is shown.
  const { mine, ban, communityOpen } = catalog;
  return (
    <>
      {ban?.scope !== "all" &&
        (communityOpen ? (
          <Pill kind="main" icon={<Plus />} onClick={onPublish}>
            انشر تطبيقاً أو لعبة
          </Pill>
        ) : (
          <Note>النشر في متجر المستخدمين متوقف حالياً.</Note>
        ))}
      <Note>كل تطبيق ترفعه يراجعه فريق زورفا قبل أن يظهر للناس. أي ملف جديد يعود للمراجعة.</Note>
      {mine.length === 0 ? (
        <EmptyState icon={<PackageOpen />} title="لم تنشر شيئاً بعد." />
      ) : (
        <div className="zv-group">
          {mine.map((app) => (
            <MyApp key={app.id} app={app} deeds={deeds} />
          ))}
        </div>
      )}
    </>
  );
}

function MyApp({ app, deeds }: { app: MarketApp; deeds: Deeds }) {
  const { id, name, review, reviewNote, state } = app;
  // Both deeds carry the app's id as their mark, so while one of them runs, both buttons of this
  // row are disabled.
  const isBusy = deeds.isBusy(id);
  const act = (action: "withdraw" | "delete", success: string) =>
    deeds.perform({
      mark: id,
      run: () => api("/market", { action, id }),
      success,
      failure: "تعذر تنفيذ الطلب.",
    });
  // Withdrawing needs an app that is approved and published at once. One still pending can only be
  // deleted.
  return (
    <div className={`zv-own-app is-${review}`}>
      <Row
        lead={<MarketAppIcon app={app} size={44} />}
        title={name}
        titleDir="auto"
        noI18n="title"
        hint={
          <>
            <span>{marketAppStateLabel(app)}</span>
            <Words after=" — ">{reviewNote}</Words>
          </>
        }
      />
      <Decide>
        {review === "approved" && state === "published" && (
          <Pill icon={<EyeOff />} disabled={isBusy} onClick={() => act("withdraw", "سُحب التطبيق من العرض.")}>
            سحب
          </Pill>
        )}
        <Pill kind="danger" icon={<Trash2 />} disabled={isBusy} onClick={() => act("delete", "حُذف التطبيق.")}>
          حذف
        </Pill>
      </Decide>
    </div>
  );
}
