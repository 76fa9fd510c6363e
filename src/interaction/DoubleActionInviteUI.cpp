/*
 * Asks the user whether to join in with somebody, on a single card that is loaded when first
 * needed and then reused. Show filters out people who may not ask, and passes the rest to Ask,
 * which keeps the callback in OkOrFalse; the buttons, the timer and TakeBack lead to the answer. A
 * filled OkOrFalse means that a question is open. Muted people are kept as one comma-separated
 * string in the game's settings.
 */
#include "interaction/DoubleActionInviteUI.h"

#include "components/CLoadComponent.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/TimeRing.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "player/others/AIUserInfo.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "ui/stack/AskedNow.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"

#include <algorithm>

DESCRIBE(DoubleActionInviteUI, Behaviour, FIELDS(textName, question, m_phto_texture, time),
         METHODS(OnYes, OnNotToday, OnNo))

constexpr const char* Muted = "NoTaoqinguid"; // ",7001,7002"

// Refuses at once, without showing a card, when the user is busy or the asker is muted or blocked.
// The callback then runs before Show returns, so callers must be ready for that.
void DoubleActionInviteUI::Show(const Callback<bool>& callback, const Ref<Ai>& ai,
                                DoubleAction kind) {
    if (CLoadComponent::GetInstance()->IsInteraction_ing() || NoTadayHint(ai->AiUserId) ||
        MainAccountData::blockUser->Contains(Text(ai->AiUserId)))
        return callback(false);
    if (!*Instance) {
        auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode("PopLayer");
        *Instance = ConstantUtils::LoadResouces<DoubleActionInviteUI>(
            "UI/DoubleAction/DoubleActionInvitePop", layer);
        if (!*Instance)
            return callback(false);
        (*Instance)->ThisNode().SetName("DoubleActionInvitePop");
        MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(
            &(*Instance)->ThisNode());
    }
    (*Instance)->Ask(callback, ai, kind);
}

void DoubleActionInviteUI::Ask(const Callback<bool>& callback, const Ref<Ai>& ai,
                               DoubleAction kind) {
    constexpr float Patience = 5;
    AskedNow::InDialog(ThisNode());
    // OkOrFalse is emptied before the older callback runs, so that one finds no open question.
    // With no question open, older is empty and still gets called, so an empty callback has to be
    // harmless to call.
    auto older = std::exchange(OkOrFalse, {});
    // The same person may ask for something else, which isn't refused with the first.
    if (uid != ai->AiUserId)
        older(false);
    uid = ai->AiUserId;
    OkOrFalse = callback;
    ThisNode().SetActive(true);
    auto person = AiController::GetInstance()->GetAIUserInfo(uid);
    textName->SetText(person ? engine::PeersText(person->GetName()) : "");
    // Indexed by the number of the DoubleAction, so both must keep the same order: TouchHead is 5
    // and gets the sixth text. A new kind needs a text here.
    constexpr const char* questions[] = {"抱一下？",   "抱一下？",  "抱一下？", "击个掌？",
                                         "碰个拳？",   "摸摸头？",  "嫁给我？", "抱你走走？",
                                         "背你走走？", "牵手走走？"};
    ConstantUtils::SetMultipleLanguageText(question, questions[int(kind)]);
    PictureLoader::ShowHead(m_phto_texture, person ? person->GetAvatar() : "");
    time->RunOut(Patience); // its end means no
}

void DoubleActionInviteUI::Answer(bool isYes) {
    time->Stop();
    ThisNode().SetActive(false);
    // Taken out before it is called, so that a second answer finds nothing to call, and a callback
    // that leads to a new question doesn't have it wiped afterwards.
    std::exchange(OkOrFalse, {})(isYes);
}
void DoubleActionInviteUI::OnNotToday() {
    SaveNotadayy(uid);
    Answer(false);
}

void DoubleActionInviteUI::TakeBack(const std::string& userId) {
    if (*Instance && (*Instance)->OkOrFalse && (*Instance)->uid == userId)
        (*Instance)->Answer(false);
}

void DoubleActionInviteUI::Hide() {
    if (*Instance)
        Destroy(&(*Instance)->ThisNode());
    *Instance = nullptr;
}

bool DoubleActionInviteUI::NoTadayHint(const std::string& uid) {
    auto muted = engine::Split(GameTool::GetString(Muted), ",");
    // Each saved id has a comma in front, so ",7001,7002" can split into an empty first entry; the
    // check for an empty uid keeps that from matching.
    return !uid.empty() && std::ranges::find(muted, uid) != muted.end();
}
void DoubleActionInviteUI::SaveNotadayy(const std::string& uid) {
    GameTool::SetString(Muted, GameTool::GetString(Muted) + "," + uid);
}
void DoubleActionInviteUI::ForgetMuted() { GameTool::SetString(Muted, ""); }
