/*
 * Aims the next text at the post itself and then opens the input field when PinLunClick runs.
 */
#include "social/feed/DongTainewDetailitem.h"

#include "social/feed/DongTaiNewController.h"
#include "social/feed/InputAndEmojiNode.h"

DESCRIBE(DongTainewDetailitem, PostBlock)

void DongTainewDetailitem::PinLunClick() {
    Watcher::Dispatch(DongTaiNewController::dongtaipinglunbytype, DONGTAICMMENTYPE::COMMENT, "",
                      "");
    Watcher::Dispatch(InputAndEmojiNode::setActivateInputField);
}
