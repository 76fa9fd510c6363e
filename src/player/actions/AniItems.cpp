/*
 * Fills the items of the AniUi panel and passes taps on. A tab hands its kind to
 * AniUi::ChangeTable, which calls RefreshData on the tabs in turn. An action goes to
 * ExpressionManager or to AniController::PlayAni, depending on which of its fields is filled.
 * SetData has to come first, as the other methods read the record it keeps.
 */
#include "player/actions/AniItems.h"

#include "avatar/face/ExpressionManager.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/rows/ActionRows.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "player/PlayerController.h"
#include "player/actions/AniUi.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(AniItemTop, Behaviour, FIELDS(nameText), METHODS(Choose))
DESCRIBE(AniItemContent, Behaviour, FIELDS(nameText, aniIcon), METHODS(Do))

void AniItemTop::SetData(const Shared<CFG_Vantor_Action_Type>& type, const Ref<AniUi>& panel) {
    cFG_Vantor_Action_Type = type;
    aniType = AniType(engine::ToInt(type->action_type_id));
    aniUi = panel;
    nameText->SetText(Translated(type->action_type_name));
}
void AniItemTop::RefreshData(AniType chosen) {
    // Set silently, as Choose leads back here through ChangeTable and a reported change could go
    // round again.
    ThisNode().Get<engine::Toggle>()->SetOnSilently(aniType == chosen);
    if (aniType == chosen)
        AniController::GetInstance()->SetAniType(cFG_Vantor_Action_Type->action_type_name);
}
void AniItemTop::Choose(bool on) {
    if (on && aniUi)
        aniUi->ChangeTable(aniType);
}

void AniItemContent::SetData(const Shared<Action_SysList::Action_Sys>& action) {
    action_ = action;
    nameText->SetText(Translated(action->action_name));
    PictureLoader::Show(aniIcon, action->action_icon, DownType::Texture);
}

void AniItemContent::Do() {
    auto player = OwnPlayer();
    // With both fields filled, action_trans wins; with neither, a tap does nothing.
    if (!action_->action_trans.empty()) {
        if (player)
            ExpressionManager::Instance()->PlayExpression(&player->ThisNode(), action_->action_name,
                                                          action_->action_trans, false);
    } else if (!action_->action_file.empty()) {
        AniController::GetInstance()->PlayAni(action_->action_file);
    }
}
