import { api } from "../../core/app";

export interface Residence {
  country: string;
  governorate: string;
  city: string;
}

export const NO_RESIDENCE: Residence = { country: "", governorate: "", city: "" };

/** `complete`: the server has enough to recognise the account's owner. */
export const readResidence = () => api<{ residence: Residence; complete: boolean }>("/residence");

export const saveResidence = async (typed: Residence): Promise<Residence> =>
  (await api<{ residence: Residence }>("/residence", typed)).residence;

export const canSave = ({ country, governorate }: Residence) => country !== "" && governorate.trim().length >= 2;
