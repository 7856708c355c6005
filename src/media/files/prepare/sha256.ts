import type { Device } from "../../../core/device";

/**
 * In lower-case hexadecimal. The platform can't hash piece by piece: the whole content is in memory meanwhile.
 */
export const contentSha256 = async (content: Blob, sha256: Device["sha256"]): Promise<string> =>
  sha256(await content.arrayBuffer());
