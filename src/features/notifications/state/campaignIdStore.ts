/** The campaigns whose messages the shopper has opened in the app, the last one first. */
import { readDocument, writeDocument } from '@/platform/documents';
import { logFailure } from '@/platform/log';

const FILE_NAME = 'openedMessagesCampaignIds.json';

export async function readCampaignIds(): Promise<string[]> {
  try {
    const ids: unknown = JSON.parse((await readDocument(FILE_NAME)) ?? '[]');
    return Array.isArray(ids) ? ids : [];
  } catch (error) {
    logFailure('Error reading campaign IDs:', error);
    return [];
  }
}

async function saveCampaignId(id: string) {
  const ids = [id, ...(await readCampaignIds()).filter((other) => other !== id)];
  try {
    await writeDocument(FILE_NAME, JSON.stringify(ids));
  } catch (error) {
    logFailure('Error writing campaign IDs:', error);
  }
  return ids;
}

let lastAdd: Promise<unknown> = Promise.resolve();

/** Gives the new list. Each add waits for the one before: the inbox and the headers add at the same time. */
export async function addCampaignId(id: string) {
  if (!id) return undefined;
  const added = lastAdd.then(() => saveCampaignId(id));
  lastAdd = added;
  return added;
}
