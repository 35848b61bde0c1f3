/** Adds error codes such as "QP-VL-01" to messages, and splits them into their parts for diagnostics. */
import { logInfo } from '@/platform/log';
import { ERROR_CATEGORIES, PAGE_INFO, PAGE_PREFIXES, type PageInfo } from './errorCodeFields';

const ERROR_CODE_PATTERN = /^[A-Z]{1,3}-[A-Z]{2}-\d{2}$/;

/** Metadata of all error codes. No code has values of its own. */
const DEFAULT_METADATA = {
  severity: 'MEDIUM',
  userFriendly: 'Something went wrong. Please try again later.',
  technicalDescription: 'Unknown error occurred',
} as const;

type ParsedCode =
  | { isValid: false }
  | {
      isValid: true;
      pagePrefix: string;
      category: string;
      number: string;
      pageInfo: PageInfo | undefined;
      isKnownError: true;
    };

const statistics = {
  totalErrorCodes: 0,
  errorCodesWithMetadata: 0,
  categoryCounts: {},
  severityCounts: {},
  pageCounts: {},
} as const;

const pagePrefixes: readonly string[] = Object.values(PAGE_PREFIXES);
let currentPage: string | undefined;

const isValidErrorCode = (code: unknown): code is string =>
  typeof code === 'string' && ERROR_CODE_PATTERN.test(code);

function parseErrorCode(code: unknown): ParsedCode {
  if (!isValidErrorCode(code)) return { isValid: false };
  const [pagePrefix = '', category = '', number = ''] = code.split('-');
  return { isValid: true, pagePrefix, category, number, pageInfo: PAGE_INFO[pagePrefix], isKnownError: true };
}

export const ErrorCodeManager = {
  isValidErrorCode,
  parseErrorCode,

  /** Adds a valid code to the message. If the message is empty, returns a general one without a code. */
  formatErrorMessage(message?: string | null, code?: unknown) {
    if (!message) return DEFAULT_METADATA.userFriendly;
    return isValidErrorCode(code) ? `${message} (${code})` : message;
  },

  getCurrentPage: () => currentPage,
  setCurrentPage(prefix: string) {
    if (pagePrefixes.includes(prefix)) {
      currentPage = prefix;
      logInfo('[ErrorCodeManager] Current page set to:', prefix);
    } else {
      logInfo('[ErrorCodeManager] Invalid page prefix:', prefix);
    }
  },

  getErrorMetadata(code: unknown) {
    const parsed = parseErrorCode(code);
    return parsed.isValid ? { ...DEFAULT_METADATA, ...parsed } : undefined;
  },
  getErrorCategory(code: unknown) {
    const parsed = parseErrorCode(code);
    return parsed.isValid ? parsed.category : ERROR_CATEGORIES.SYSTEM;
  },
  getUserFriendlyMessage: (_code?: unknown) => DEFAULT_METADATA.userFriendly,
  getTechnicalDescription: (_code?: unknown) => DEFAULT_METADATA.technicalDescription,
  getErrorSeverity: (_code?: unknown) => DEFAULT_METADATA.severity,

  /** Returns true if the code's format is valid. Doesn't store the code, because all codes are constants. */
  registerErrorCode(code: unknown) {
    const isValid = isValidErrorCode(code);
    if (isValid) logInfo('[ErrorCodeManager] Error code registration requested:', code);
    else logInfo('[ErrorCodeManager] Invalid error code format:', code);
    return isValid;
  },
  getErrorCodesForPage: (_prefix: string): string[] => [],
  getErrorStatistics: () => statistics,
  logAllErrorCodes() {
    logInfo('[ErrorCodeManager] All Registered Error Codes:');
    logInfo('Statistics:', statistics);
    logInfo('Error codes are now managed statically through constants');
  },
};
