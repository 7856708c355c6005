import type { OpenHelperLink } from "./link";

export const openHelperLink: OpenHelperLink = async () => {
  throw new Error("أُغلق اتصال المساعدة.");
};
