/*
 * Lays out the facts of a package's signature: the verdict, what the package is, its signers'
 * fingerprints, and how long its chain of keys is.
 */
import { BadgeCheck, ShieldAlert } from "lucide-react";
import { noI18n } from "../../../ui/noI18n";
import { Facts } from "../../kit/marks";
import type { PackageFacts } from "./release";
import "./releases.css";

/**
 * Passes an empty or missing text on as it is, without an element around it. The rest is set left
 * to right, so that a package name keeps its order within Arabic.
 */
const code = (text: string | undefined) =>
  text && (
    <bdi dir="ltr" {...noI18n(true)}>
      {text}
    </bdi>
  );

/** What the server says of who signed a package. */
export function PackageProof({ proof }: { proof: PackageFacts }) {
  const { verified, versionCode, schemes, signers, lineage, debuggable } = proof;
  // Schemes such as "v2" and "v3" read "v2 + v3", and an empty list gives "". A chain is mentioned
  // from two certificates on, since one alone means no change of key.
  return (
    <div className={verified ? "zv-proof" : "zv-proof is-bad"}>
      <p>
        {verified ? <BadgeCheck /> : <ShieldAlert />}
        <Facts
          of={[
            <b key="verdict">{verified ? "موثّق من الخادم" : "غير موثّق"}</b>,
            code(proof.package),
            versionCode && `رقم البناء ${versionCode}`,
            code(schemes.join(" + ")),
            debuggable && "نسخة قابلة للتصحيح (debuggable)",
          ]}
        />
      </p>
      {signers.map((signer) => (
        <code key={signer} dir="ltr" {...noI18n(true)}>{`SHA-256 ${signer}`}</code>
      ))}
      {lineage.length > 1 && <p data-tpl="">{`سلسلة تدوير المفتاح: ${lineage.length} شهادات`}</p>}
    </div>
  );
}
