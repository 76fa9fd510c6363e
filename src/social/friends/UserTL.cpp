/*
 * Describes both fields of the stamina record under their own names.
 */
#include "social/friends/UserTL.h"

DESCRIBE(UserTL, Record, FIELDS(tl, tl_left_time))
