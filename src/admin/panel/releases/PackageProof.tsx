import { BadgeCheck, ShieldAlert } from "lucide-react";
import { noI18n } from "../../../ui/noI18n";
import type { PackageFacts } from "./release";
import "./releases.css";

/** What the server says of who signed a package. */
export function PackageProof({ proof }: { proof: PackageFacts }) {
  const { verified, versionCode, schemes, signers, lineage, debuggable } = proof;
  return (
    <div className={verified ? "zv-proof" : "zv-proof is-bad"}>
      <p>
        {verified ? <BadgeCheck /> : <ShieldAlert />}
        <b>{verified ? "موثّق من الخادم" : "غير موثّق"}</b>
        {proof.package && (
          <>
            {" · "}
            <bdi dir="ltr" {...noI18n(true)}>
              {proof.package}
            </bdi>
          </>
        )}
        {versionCode && <span data-tpl="">{` · رقم البناء ${versionCode}`}</span>}
        {schemes.length > 0 && (
          <>
            {" · "}
            <bdi dir="ltr" {...noI18n(true)}>
              {schemes.join(" + ")}
            </bdi>
          </>
        )}
        {debuggable && <span data-tpl=""> · نسخة قابلة للتصحيح (debuggable)</span>}
      </p>
      {signers.map((signer) => (
        <code key={signer} dir="ltr" {...noI18n(true)}>{`SHA-256 ${signer}`}</code>
      ))}
      {lineage.length > 1 && <p data-tpl="">{`سلسلة تدوير المفتاح: ${lineage.length} شهادات`}</p>}
    </div>
  );
}
