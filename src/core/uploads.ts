import { device, server, storage } from "./app";
import { createUploads } from "./server/uploads";

/** The app's own way for files to the server; apart from the rest of core, since no first page needs it. */
export const { untilSignedOut, upload, uploadLarge, uploadReleaseDraft, uploadResumes } = createUploads(
  device,
  server,
  storage,
);
