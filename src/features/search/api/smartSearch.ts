/**
 * Smart search: a chat service turns the shopper's question into keywords, and the search service finds products for
 * each keyword.
 */
import { settings } from 'build:settings';
import { BUILD_CONCEPT } from '@/config/build';
import type { AppConfig } from '@/config/runtime/types';
import { getChatGptKey } from '@/config/serviceKeys';
import { logFailure } from '@/platform/log';
import { request, sendBackendRequest } from '@/services/http';
import { reportAnalyticsEvent } from '@/services/reports';
import type { ListingResponse } from '../state/listing';
import type { KeywordGroups, Questionnaire, SmartSearchResult } from '../state/smartSearch';
import { fetchFromSearchService } from './searchService';

/** Sends the shopper's question to the chat service. Throws a SyntaxError if the response contains no valid JSON. */
export async function fetchKeywordsFromChat(
  searchedQuery: string,
  { systemPrompt = '', userLeftPrompt = '', userRightPrompt = '' }: NonNullable<AppConfig['smartSearch']>,
): Promise<{ results?: KeywordGroups }> {
  const { choices } = await request<{ choices?: { message?: { content?: string } }[] }>(
    `https://${settings.chatHost}/v1/chat/completions`,
    {
      apiName: 'chatGptApi',
      method: 'POST',
      headers: { Authorization: `Bearer ${getChatGptKey(BUILD_CONCEPT)}` },
      json: {
        model: 'gpt-4o-mini',
        messages: [
          { role: 'system', content: systemPrompt },
          { role: 'user', content: `${userLeftPrompt} ${searchedQuery} ${userRightPrompt}` },
        ],
        temperature: 0,
        top_p: 1,
      },
    },
  );
  return JSON.parse(choices?.[0]?.message?.content ?? '');
}

/** Maximum number of keywords that are searched in each group. Every keyword needs its own request. */
const MAX_SEARCHED_KEYWORDS = 5;
/** Once this many keywords have found products, the others are skipped. */
const MAX_RESULTS = 3;

/**
 * For shops that have a category for each gender group: the beginning of the category's id. In the shop "torvo",
 * the id for the group "Women" is "torvowomen".
 */
const CATEGORY_PREFIXES = new Map([
  ['auralis', ''],
  ['torvo', 'torvo'],
]);

/** Fetches the images of three products for a keyword. Searches only the gender group's category, if there is one. */
function fetchProductImages(keyword: string, genderGroup: string) {
  const categoryPrefix = CATEGORY_PREFIXES.get(BUILD_CONCEPT);
  const hasCategory = categoryPrefix !== undefined && genderGroup !== '';
  const categoryFilter = hasCategory ? [`allCategories:${categoryPrefix}${genderGroup.toLowerCase()}`] : [];
  return fetchFromSearchService<ListingResponse>('search', {
    rows: 3,
    page: 1,
    q: keyword,
    facet: false,
    selectedfacet: false,
    'facet.multiselect': false,
    fields: 'imageUrl',
    filter: ['inStock:"1"', 'approvalStatus:"1"', ...categoryFilter],
  });
}

/**
 * Finds products for the first keywords of a gender group, such as "Women". If a request fails, returns the results
 * found so far.
 */
export async function fetchSmartSearchResults(keywords: readonly string[], genderGroup: string) {
  const results: SmartSearchResult[] = [];
  try {
    for (const keyword of keywords.slice(0, MAX_SEARCHED_KEYWORDS)) {
      const { response } = await fetchProductImages(keyword, genderGroup);
      const productData = response?.products ?? [];
      const hasProducts = productData.length > 0;
      if (hasProducts) results.push({ keyword, category: genderGroup, productData });
      const eventAction = hasProducts ? 'GPT search query' : 'Zero search query';
      void reportAnalyticsEvent(
        { eventCategory: 'AI search', eventAction, eventLabel: keyword },
        'smartSearch',
      );
      if (results.length === MAX_RESULTS) break;
    }
  } catch (error) {
    logFailure('Error occured during API calls:', error);
  }
  return results;
}

export const fetchQuestionnaire = (token: string) =>
  sendBackendRequest<Questionnaire>({
    apiName: 'aiQuestionnaireApi',
    path: ['getQuestions'],
    query: {},
    token,
    textAllowed: true,
  });

/** Names under which the web shop uses this code. */
export {
  fetchKeywordsFromChat as chatGptApi,
  fetchQuestionnaire as smartSearchQuestionnaireApi,
  fetchSmartSearchResults as fetchChatGptUnbxdResults,
};
