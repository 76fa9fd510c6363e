/*
 * Defines the description of one person's record, based on Record.
 */
#include "chat/panel/CommonChatPushList.h"

DESCRIBE(CommonChatPushList, Record)
