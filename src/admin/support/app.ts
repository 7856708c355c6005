/*
 * Creates one module-level ticket draft, wired to the app's storage, api and uploads.
 */
import { api, storage } from "../../core/app";
import { uploadLarge } from "../../core/uploads";
import { createTicketDraft } from "./formal/draft";

export const ticketDraft = createTicketDraft({ ...storage, api, upload: uploadLarge });
