/*
 * Lists the three fields by which a language is described.
 */
#include "config/language/LanguageData.h"

DESCRIBE(LanguageData, Record, FIELDS(language_id, language_name, language_desc))
