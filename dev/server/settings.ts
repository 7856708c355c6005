import type { Release, ReleaseNotice, RemoteAppConfig } from "../../src/core/records";

/** What the people who run the server can set. */
export interface Settings {
  features: Record<string, boolean>;
  app: Partial<RemoteAppConfig>;
  maintenance: { enabled: boolean; kind?: string; message?: string };
  /** No new accounts and no files, whatever else is set. */
  emergency: boolean;
  /** the newest package of the app */
  release: Release | null;
  /** older builds must update */
  minBuild: number;
  /** a build that was taken back */
  releaseNotice: ReleaseNotice | null;
  /** counted up to make every app start afresh */
  restart: number;
  updateRequired: boolean;
  /** paths that ask for a second step first */
  stepUp: string[];
  chunkSize: number;
  /** phones without a network, by the name that stands before "localhost" in their address */
  cutOff: string[];
}

export const defaultSettings = (): Settings => ({
  features: {
    uploadDigest: true,
    resumableUpload: true,
    badges: true,
    autoApology: true,
    ticketWorkflowV2: true,
    releaseNotices: true,
  },
  app: { uploads: true, arena: true, watch: true, newAccounts: true, badgesShown: 2, disabledGames: [] },
  maintenance: { enabled: false },
  emergency: false,
  release: null,
  minBuild: 0,
  releaseNotice: null,
  restart: 0,
  updateRequired: false,
  stepUp: ["/account delete", "/release-upload"],
  chunkSize: 256 * 1024,
  cutOff: [],
});

const WARNING = {
  enabled: true,
  kind: "warn",
  title: "إجراء احترازي مؤقت",
  text: "أوقفنا التسجيل الجديد ورفع الملفات لبعض الوقت. رسائلك تعمل كالمعتاد.",
  link: "",
};

/** What holds for the phones now. An emergency lies above what is set, and leaves it as it is. */
export const appSettings = ({ app, emergency }: Settings): Partial<RemoteAppConfig> =>
  emergency ? { ...app, uploads: false, newAccounts: false, announcement: WARNING } : app;
