/*
 * Shows whether push notifications and the call relay are set up. Others see plain rows, while the
 * owner can open a row, type the credentials into its form and save them or remove them again. The
 * SERVICES table drives both views, so a further service starts with an entry there. In the
 * owner's view saving, refusals and closing the form all hang on the id of the open service,
 * because another form can be opened while a request is still running.
 */
import { type ComponentType, useState } from "react";
import { api } from "../../../core/app";
import { formatCount } from "../../../settings/language/format";
import { Pill } from "../../../ui/buttons";
import { FlatGroup, Note, PanelSection, Row } from "../../../ui/rows";
import { useQuestion } from "../../../ui/useQuestion";
import { useDeeds } from "../../kit/deeds";
import { Facts, LiveMark } from "../../kit/marks";
import type { AdminSectionContract } from "../section";
import type { CredentialSources, SaveCredentials, ServiceStatus } from "./credentials";
import { PushForm, RelayForm, type ServiceFormProps } from "./ServiceForms";
import "./services.css";

interface Service {
  /**
   * More than a key for the rows: it also looks up the source of the credentials in the server's
   * answer and is sent as the group to remove. It must match the names used there.
   */
  id: "push" | "turn";
  isOn(status: ServiceStatus): boolean;
  title: string;
  missing: string;
  /**
   * Receives busy, onSave and the failure note as children, so any form that takes these props can
   * be plugged in.
   */
  Form: ComponentType<ServiceFormProps>;
}

const SERVICES: readonly Service[] = [
  {
    id: "push",
    isOn: ({ pushConfigured }) => pushConfigured,
    title: "رنين المكالمات والرسائل والتطبيق مغلق",
    missing: "غير مفعّل: بدونه لا يرنّ الهاتف إلا والتطبيق مفتوح.",
    Form: PushForm,
  },
  {
    id: "turn",
    isOn: ({ turnConfigured }) => turnConfigured,
    title: "اتصال المكالمات بين شبكات مختلفة",
    missing: "غير مفعّل: بعض المكالمات تفشل بين شبكات الموبايل.",
    Form: RelayForm,
  },
];

interface ServiceStatusPanelProps extends AdminSectionContract {
  /** as the overview gives it */
  status: unknown;
  isOwner: boolean;
}

/** Whether calls have what they need outside the app. The owner types its credentials in here. */
export function ServiceStatusPanel({ status, isOwner, ...contract }: ServiceStatusPanelProps) {
  if (!status) return null;
  // The overview passes the status untyped and the cast checks nothing. Only a missing status is
  // caught above, and a missing device count is shown as 0.
  const services = status as ServiceStatus;
  return (
    <PanelSection title="حالة الخدمات">
      {isOwner ? (
        <OwnersServices status={services} {...contract} />
      ) : (
        <FlatGroup>
          {SERVICES.map(({ id, isOn, title, missing }) => (
            <Row
              key={id}
              icon={<LiveMark state={isOn(services) ? "on" : "off"} />}
              title={title}
              hint={isOn(services) ? "يعمل" : missing}
            />
          ))}
        </FlatGroup>
      )}
      <Note>{`أجهزة مسجّلة لاستقبال الإشعارات: ${formatCount(services.pushDevices ?? 0)}`}</Note>
    </PanelSection>
  );
}

function OwnersServices({ status, notify, onChanged }: AdminSectionContract & { status: ServiceStatus }) {
  const [openId, setOpenId] = useState<Service["id"]>();
  // Remembers which form was open at the refusal. The id is undefined if none was.
  const [refusal, setRefusal] = useState<{ id: Service["id"] | undefined; text: string }>();
  // Joins both flags to a string such as "true false", which ties the answer about the sources to
  // the state of the services. A string compares by value, so a new status object with the same
  // flags changes nothing.
  const sources = useQuestion(() => api<CredentialSources>("/admin-secrets"), {
    about: `${status.pushConfigured} ${status.turnConfigured}`,
  });
  // Wraps the notify of the parent: a message in the "bad" tone is also kept for the form, and
  // every message is still passed on.
  const { perform, busy } = useDeeds({
    notify(text, tone) {
      // What was refused is corrected in the form, so its reason stays there. Another one may have been opened meanwhile.
      if (tone === "bad") setRefusal({ id: openId, text });
      notify(text, tone);
    },
    onChanged,
  });

  const save: SaveCredentials = (action, fields, success) => {
    // Clears the old reason before the new try, so it doesn't stand beside a request that is still
    // running.
    setRefusal(undefined);
    return perform({
      run: () => api<CredentialSources>("/admin-secrets", { action, ...fields }),
      success,
      failure: "تعذر الحفظ.",
      done(answer) {
        // The endpoint answers with the sources as they are after the change, so they go in
        // directly and no second request is needed.
        sources.change(() => answer);
        // Another service's form may have been opened meanwhile.
        setOpenId((now) => (now === openId ? undefined : now));
      },
    });
  };
  // Pressing the open row closes it and pressing another one switches to that. Either way the last
  // refusal is dropped.
  const toggle = (id: Service["id"]) => {
    setRefusal(undefined);
    setOpenId(id === openId ? undefined : id);
  };

  const open = SERVICES.find(({ id }) => id === openId);
  // Shown only while the same form is open as at the refusal. With no form open both ids can be
  // undefined, which also matches, and the note then stands below the rows by itself.
  const problem = refusal && refusal.id === openId && <Note tone="error">{refusal.text}</Note>;
  return (
    <>
      <FlatGroup>
        {SERVICES.map(({ id, isOn, title, missing }) => {
          const works = isOn(status);
          // Only the relay has more than one provider, so the hint names Cloudflare for that
          // service alone, and only once the sources are loaded.
          const isCloudflares = id === "turn" && sources.answer?.turn === "cloudflare";
          return (
            <Row
              key={id}
              className="zv-service"
              icon={<LiveMark state={works ? "on" : "off"} />}
              title={title}
              hint={works ? <Facts of={["يعمل", isCloudflares && "مضبوط من Cloudflare"]} /> : missing}
              value={works ? "تغيير" : "تفعيل الآن"}
              expanded={id === openId}
              onClick={() => toggle(id)}
            />
          );
        })}
      </FlatGroup>
      {open ? (
        <open.Form key={open.id} busy={busy} onSave={save}>
          {problem}
        </open.Form>
      ) : (
        problem
      )}
      {open?.isOn(status) && sources.answer?.[open.id] === "panel" && (
        <Pill
          kind="danger"
          mini
          disabled={busy}
          onClick={() => void save("remove", { group: open.id }, "تم إيقاف الخدمة.")}
        >
          إيقاف
        </Pill>
      )}
    </>
  );
}
