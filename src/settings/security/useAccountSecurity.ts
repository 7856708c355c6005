import { useCallback, useState } from "react";
import { api } from "../../core/app";
import type { KnownDevice } from "../../core/records";
import { useLoading } from "../../ui/useLoading";
import { useTask } from "../../ui/useTask";

interface AccountSession extends KnownDevice {
  revoked: boolean;
}

/** The answer of GET `/account-security`. */
export interface AccountSecurityInfo {
  twoStep: { enabled: boolean; recoveryLeft: number };
  requiredForAdmins: boolean;
  sessions: AccountSession[];
  events: { kind: string; at: number }[];
}

export interface SecurityAction {
  action: "2fa-setup" | "2fa-enable" | "2fa-disable" | "recovery-regenerate" | "revoke-session" | "revoke-others";
  code?: string;
  id?: string;
}

interface SecurityAnswer {
  /** the key for the authenticator app, and the link that hands it over */
  secret?: string;
  uri?: string;
  recoveryCodes?: string[];
}

export type AccountSecurity = ReturnType<typeof useAccountSecurity>;

/** What the server knows of the account's safety, and what can be done about it, one thing at a time. */
export function useAccountSecurity() {
  const [info, setInfo] = useState<AccountSecurityInfo>();
  const [hasFailed, setHasFailed] = useState(false);
  /** fresh recovery codes: they are shown once */
  const [codes, setCodes] = useState<string[]>([]);
  const { busy, error, run, setError } = useTask();

  const load = useCallback(async () => {
    try {
      setInfo(await api<AccountSecurityInfo>("/account-security"));
      setHasFailed(false);
    } catch {
      setHasFailed(true);
    }
  }, []);
  useLoading(load, hasFailed);

  /** Gives nothing when the server refused. */
  const ask = async (body: SecurityAction): Promise<SecurityAnswer | undefined> => {
    let answer: SecurityAnswer | undefined;
    await run(async () => {
      answer = await api<SecurityAnswer>("/account-security", body);
      if (answer.recoveryCodes) setCodes(answer.recoveryCodes);
      await load();
    }, "تعذر تنفيذ العملية.");
    return answer;
  };

  return { info, hasFailed, codes, dropCodes: () => setCodes([]), busy, error, setError, load, ask };
}
