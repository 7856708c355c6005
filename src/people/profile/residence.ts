import { api, deviceOwner } from "../../core/app";
import { readLocalJson, tryLocalJson } from "../../core/storage/localJson";
import { createStore } from "../../core/store";

export interface Residence {
  country: string;
  governorate: string;
  city: string;
}

export const NO_RESIDENCE: Residence = { country: "", governorate: "", city: "" };

/** `complete`: the server has enough to recognise the account's owner. */
export const readResidence = () => api<{ residence: Residence; complete: boolean }>("/residence");

/** The question for it stands on the screen: others wait. */
export const asksResidence = createStore(false);

const TOLD_KEY = "zorva-residence-told";

/** Whether the account still owes its residence. Once the server has it, this phone asks no more. */
export async function owesResidence(): Promise<boolean> {
  const owner = deviceOwner();
  if (readLocalJson(TOLD_KEY) === owner) return false;
  const { complete } = await readResidence();
  if (complete && owner === deviceOwner()) tryLocalJson(TOLD_KEY, owner);
  return complete === false;
}

export const saveResidence = async (typed: Residence): Promise<Residence> =>
  (await api<{ residence: Residence }>("/residence", typed)).residence;

export const canSave = ({ country, governorate }: Residence) => country !== "" && governorate.trim().length >= 2;
