/*
 * Fills and shows one shared pop-up on the popup layer, and passes the user's answer to the
 * callback that was given with the offer. Set makes the node on first use and finds it again
 * later, so a new offer replaces the texts, the picture and both callbacks of the one before.
 * Sure, Cancel and Leave all end in Answer; a scene change hides the pop-up without running a
 * callback.
 */
#include "avatar/editor/CustomCommonGet.h"

#include "animaker/TipBtn.h"
#include "assets/cache/ResourceUtility.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "scene/RefreshSceneController.h"
#include "ui/stack/UIManager.h"
#include "util/ConstantUtils.h"

DESCRIBE(CustomCommonGet, AnimatorEditor::AddGroupBase,
         FIELDS(btn_pic, rawImage_icon, title, description, text_sure, text_cancel),
         METHODS(Sure, Cancel, Leave))

void CustomCommonGet::Set(const std::string& title, const std::string& thingName,
                          const std::string& icon, const Callback<>& act, const Callback<>& failact,
                          const std::string& desc, const std::string& sureText,
                          const std::string& cancelText) {
    // The search and SetName must use the same name, or each offer would load another pop-up.
    constexpr const char* Name = "CustomPic2";
    auto layer = brask::uikit::UIManager::Inst()->FindRootCanvasNode(UILayer::Popup);
    auto node = layer->Find(Name);
    if (!node) {
        node = ConstantUtils::LoadResouces<Node>("UI/Common/AlterPic2", layer);
        node->SetName(Name);
    }
    auto offer = node->Get<CustomCommonGet>();
    offer->SureAction = act;
    offer->CancelAction = failact;
    ConstantUtils::SetMultipleLanguageText(offer->title, title);
    offer->description->SetText(thingName);
    ConstantUtils::SetMultipleLanguageText(offer->text_sure, sureText);
    ConstantUtils::SetMultipleLanguageText(offer->text_cancel, cancelText);
    // The node is used again, so the picture of the offer before is taken away before the new one
    // is asked for.
    offer->rawImage_icon->SetTexture(nullptr);
    VantaClient::ResourceUtility::SetWebIcon(offer->rawImage_icon, icon);
    offer->Group_Show();
    TipBtn::TipBtnAdd(offer->btn_pic, thingName, icon, desc, {});
}

void CustomCommonGet::Created() {
    AddGroupBase::Created();
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &CustomCommonGet::Group_Hide});
}

void CustomCommonGet::Sure() { Answer(SureAction); }
void CustomCommonGet::Cancel() { Answer(CancelAction); }
void CustomCommonGet::Leave() { Answer({}); }

// It is hidden first: the answer may offer the next item.
void CustomCommonGet::Answer(const Callback<>& answer) {
    // A copy is needed: `answer` may refer to SureAction or CancelAction, which the next line
    // empties. From Leave it is an empty callback.
    Callback<> chosen = answer;
    SureAction = CancelAction = {};
    Group_Hide();
    chosen();
}
