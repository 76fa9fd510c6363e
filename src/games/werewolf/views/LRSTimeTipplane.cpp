/*
 * Keeps the text of the present wait and passes it with the seconds to the plate of LRSTopView.
 * The text must be set before the first WaitTimeObj, and LRSclosewaittime clears it again.
 */
#include "games/werewolf/views/LRSTimeTipplane.h"

#include "config/language/MultipleLanguageManager.h"
#include "games/werewolf/LRSController.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/views/LRSSeatTag.h"
#include "games/werewolf/views/LRSTopView.h"
#include "games/werewolf/views/LRSView.h"

DESCRIBE(LRSTimeTipplane, Behaviour)

void LRSTimeTipplane::Created() {
    Watcher::On(LRSmessages::LRSclosewaittime, {this, &LRSTimeTipplane::CloseWaitTime});
}

void LRSTimeTipplane::SetWaitStart(LRSTipShowText kind) {
    switch (kind) {
    case LRSTipShowText::WaitOtherOpera: shows_ = Translated("等待其他玩家操作"); return;
    case LRSTipShowText::FangZhuVote: shows_ = Translated("放逐投票中"); return;
    case LRSTipShowText::LieRenKill: shows_ = Translated("猎人杀人"); return;
    case LRSTipShowText::JZTransfer: shows_ = Translated("警长转移"); return;
    // Other kinds leave the text as it was.
    default: return;
    }
}

void LRSTimeTipplane::SetTalkStart(int sit) {
    // Cleared first, so a seat that nobody has shows no text.
    shows_.clear();
    for (const auto& [userid, user] : LRSDataCtr::Instance()->userDic)
        if (user->sit == sit)
            shows_ = Translated("{0}发言中", {LRSSeatTag(userid)});
}

void LRSTimeTipplane::WaitTimeObj(int seconds) {
    // Without a text nothing is shown, so a late second after CloseWaitTime does not bring the
    // step back.
    if (auto view = LRSController::View(); view && !shows_.empty())
        view->topView->ShowStep(&ThisNode(), shows_, seconds);
}

void LRSTimeTipplane::CloseWaitTime() {
    shows_.clear();
    // This node is the key under which ShowStep entered the step.
    if (auto view = LRSController::View())
        view->topView->HideStep(&ThisNode());
}
