/*
 * Runs one cooking, from the ring over the head to the offer to eat. OnceMade answers an order
 * with a new view or, if the user is no longer free, with the offer alone. PerFrame takes the view
 * through two stages: the ring fills while time runs down, then the meal is shown while nextTime
 * does. After that the offer opens and the view is destroyed, which gives the screen back and puts
 * the meal away.
 */
#include "games/cooking/CookingAniView.h"

#include "assets/download/DownLoadController.h"
#include "assets/download/Fetch.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/editor/CustomCommonGet.h"
#include "components/icons/ScreenIcon.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "engine/controls/TimeRing.h"
#include "games/cooking/CookinMgr.h"
#include "games/cooking/Recipe.h"
#include "inventory/bag/BagUse.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "tasks/guide/UIShowLogo.h"
#include "util/ConstantUtils.h"

DESCRIBE(CookingAniView, Behaviour, FIELDS(aniPic, cookImage))

using Cooking::CookinMgr;

// -- Cooking ---------------------------------------------------------------------------------------------------------

void CookingAniView::CreateAniFun(const Shared<CFG_Vantor_cookbook>& row, const std::string& bagid,
                                  const std::string& itemid, Vector3 place) {
    auto player = OwnPlayer();
    auto body = player ? player->ThisNode().GetBelow<VantaClient::CustomRoleController>()
                       : Ref<VantaClient::CustomRoleController>();
    if (!body)
        return;
    auto head = body->GetBonePos("Bip001 HeadNub");
    auto name = head ? head->Find("nameNode") : nullptr;
    auto view = ConstantUtils::LoadResouces<CookingAniView>(
        "UI/Cooking/Cooking", UIShowLogo::GetInstance()->GetExtraNode());
    view->row_ = row;
    view->bagid = bagid;
    view->itemid = itemid;
    // The best anchor is the name node below the head, then the head bone, and failing both the
    // body itself.
    view->Begin(name ? name : head ? head : Ref<Node>(&body->ThisNode()), place);
}

Callback<std::string, std::string> CookingAniView::OnceMade(const Shared<CFG_Vantor_cookbook>& row,
                                                            Vector3 place) {
    // StillFree is made with the callback, at the moment of ordering, and asked when the answer
    // comes.
    return [=, still = StillFree()](const std::string& bagid, const std::string& itemid) {
        if (still())
            CreateAniFun(row, bagid, itemid, place);
        else
            Offer(bagid, itemid);
    };
}

void CookingAniView::Begin(const Ref<Node>& head, Vector3 place) {
    const Recipe recipe(*row_);
    tran_fol = head;
    // time counts down, while baseTime keeps the full length, from which the ring's share is
    // worked out.
    time = baseTime = recipe.Seconds("time");
    nextTime = recipe.Seconds("showtime");
    PlayerSet::FreeHands();
    taken_.Take(Taken::Screen);
    taken_.Hide(ScreenIcon::Layer()); // nobody cooks two meals at once
    CookinMgr::PlayClip(recipe.Name("aniName"));
    // The second clip is fetched while the ring fills, so that ShowMeal has less to wait for.
    if (const std::string next = recipe.Name("showAniName"); !next.empty())
        DownLoadController::GetInstance()->Download(next, {}, DownType::Action, true);
    ShowEffect(recipe.Name("effectname"), place);
    // Placed once right away; from then on LateFrame keeps it over the head.
    Fol();
}

void CookingAniView::ShowEffect(const std::string& name, Vector3 place) {
    if (name.empty())
        return;
    auto show = [=, this](const Ref<Node>& effect) {
        // An effect that arrives after the meal is shown must go at once, because ShowMeal has
        // already done its clearing.
        if (isFirst)
            return Destroy(effect);
        effect_ = effect;
        if (effect_)
            effect_->SetPosition(place);
    };
    FetchCopy(name, DownType::Fx, {this, show});
}

void CookingAniView::Fol() {
    constexpr float disHight = 0.2f;
    auto camera = CameraController::GetInstance()->GetCamera();
    // The head is a point in the world and the ring lies on the screen, so a point 0.2 above the
    // head is converted into the parent's own coordinates.
    if (tran_fol && camera)
        cookImage->SetLocalPosition(Vector3(ConstantUtils::CalWorldPositionToLocalRect(
            cookImage->Parent(), tran_fol->Position() + Vector3::Up * disHight, camera)));
}

void CookingAniView::GiveUp() {
    for (const auto& view : Node::FindBehaviours<CookingAniView>())
        DestroyNow(&view->ThisNode()); // the others hear it before the user has gone
}

void CookingAniView::PerFrame() {
    if (!tran_fol) // the avatar was replaced
        return Destroy(&ThisNode());
    // Losing their free hands ends the cooking early, but the meal is already made, so it is
    // offered all the same.
    if (isFree_() && GoesOn())
        return;
    Offer(bagid, itemid);
    Destroy(&ThisNode());
}

bool CookingAniView::GoesOn() {
    if (TimeReduce())
        return true;
    // The exchange lets ShowMeal run once, in the first frame after the ring is done. nextTime
    // starts to run down in that same frame.
    if (!std::exchange(isFirst, true))
        ShowMeal();
    nextTime -= engine::Clock::FrameTime();
    return nextTime > 0;
}

bool CookingAniView::TimeReduce() {
    // Tested before subtracting: a time of 1 with frames of 0.4 goes to 0.6, 0.2 and -0.2, all
    // answering true, and the fourth call answers false.
    if (time < 0)
        return false;
    time -= engine::Clock::FrameTime();
    // A recipe with a time of 0 shows a full ring instead of dividing by zero.
    aniPic->SetValue(baseTime > 0 ? 1 - time / baseTime : 1);
    return true;
}

void CookingAniView::ShowMeal() {
    Destroy(effect_);
    cookImage->SetActive(false);
    // For the user's own id this goes to AddMine, which shares the meal and hangs it on the
    // avatar.
    CookinMgr::GetInstance()->Add(OwnId(), row_->id);
    CookinMgr::PlayClip(Recipe(*row_).Name("showAniName"));
}

// Whoever leaves in the middle puts the meal away, too: the next room would see it.
void CookingAniView::Destroyed() {
    Destroy(effect_);
    taken_.GiveBack();
    // Remove shares "-1", which is needed only after ShowMeal has shared a meal.
    if (isFirst)
        CookinMgr::GetInstance()->Remove(OwnId());
}

// -- Eating ----------------------------------------------------------------------------------------------------------

void CookingAniView::Offer(const std::string& bagid, const std::string& itemid) {
    const auto* row = CfgManager::Instance().dic_vantor_item.Get(itemid);
    if (!row)
        return;
    CustomCommonGet::Set(
        "恭喜获得", Translated((*row)->item_name), (*row)->item_icon, {},
        [=] { BagUse::TakeTool(itemid, bagid); }, Translated((*row)->item_desc), "确认",
        "立即使用");
}
