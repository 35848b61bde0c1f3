/** Stores the IDs of campaigns whose messages the shopper has opened in the app, the latest first. */
import { readDocument, writeDocument } from '@/platform/documents';
import { logFailure } from '@/platform/log';

const FILE_NAME = 'openedMessagesCampaignIds.json';

export async function readOpenedCampaignIds(): Promise<string[]> {
  try {
    const ids: unknown = JSON.parse((await readDocument(FILE_NAME)) ?? '[]');
    return Array.isArray(ids) ? ids : [];
  } catch (error) {
    logFailure('Error reading campaign IDs:', error);
    return [];
  }
}

async function saveCampaignIds(ids: string[]) {
  try {
    await writeDocument(FILE_NAME, JSON.stringify(ids));
  } catch (error) {
    logFailure('Error writing campaign IDs:', error);
  }
}

let previousSave: Promise<unknown> = Promise.resolve();

/**
 * Saves an ID and returns all saved IDs. Returns undefined if the ID is empty. Each call waits for the previous one,
 * because the inbox and the page headers may save an ID at the same time, and one would overwrite the other.
 */
export async function addOpenedCampaignId(id: string) {
  if (!id) return undefined;
  const save = previousSave.then(async () => {
    const otherIds = (await readOpenedCampaignIds()).filter((otherId) => otherId !== id);
    const ids = [id, ...otherIds];
    await saveCampaignIds(ids);
    return ids;
  });
  previousSave = save;
  return save;
}

/** Names under which the web shop uses this code. */
export { addOpenedCampaignId as addCampaignId, readOpenedCampaignIds as readCampaignIds };
