/*
 * Describes the fields that place one page within a list.
 */
#include "config/tables/BasePage.h"

DESCRIBE(BasePage, Record, FIELDS(page, pageSize, total))
