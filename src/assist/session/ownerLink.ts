import type { OpenOwnerLink } from "./link";

export const openOwnerLink: OpenOwnerLink = async () => {
  throw new Error("أُغلق اتصال المساعدة.");
};
