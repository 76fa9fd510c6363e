// The tour through the user's saved looks: another one is made, worn wherever the user stands, and thrown away.
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/SaveData.h"
#include "config/account/MainAccountData.h"
#include "social/settings/SystemProxy.h"
#include "social/settings/SystemSetingController.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

static const std::string Page = "UGUI/UILayerPop/SystemSetingView/Seting/";

// The avatar counts as ready when "Shape" is gone and half a second more has passed.
static void AwaitAvatar(Tour& tour) {
    tour.Vanish(Page + "Shape");
    tour.Wait(0.5);
}

// Takes the hair alone out of a saved look, as something short to compare two looks by. A look
// that can't be read gives "none", so two such looks would seem the same.
static std::string HairOf(const std::string& wear) {
    auto look = VantaClient::CustomRoleCreater::Read(wear);
    return look ? std::string(look->hairSave) : "none";
}

// The number of saved looks; it tells when one has been added or thrown away.
static std::size_t Count() { return SystemSetingController::Instance()->gETMouldDatas.size(); }

// `pull` is how far the row of ready looks is dragged sideways. The two calls use -260 and -520,
// so that they end at different looks.
static void MakeLook(Tour& tour, float pull) {
    std::size_t before = Count();
    tour.Tap(Page + "Foot/creatImageCard");
    auto& chosen = *RoleCreateDataModel::Instance();
    // The page chooses a look by itself once its list has come; before that there is nothing
    // "NextBtn" could take.
    tour.Until([&] { return !chosen.mould_id.empty(); }, "no look is chosen");
    tour.Wait(1);
    tour.Drag("systemMouldList", {pull, 0});
    tour.Picture("which one");
    tour.Tap("NextBtn");
    tour.Until([&] { return Count() > before; }, "there is no new look");
    AwaitAvatar(tour);
}

void TourLooks(Tour& tour) {
    SignInAsJuno(tour);
    SendMessage(GameCustomEvent::OPEN_MYCENTER_VIEW);
    tour.Arrive("MyCenter");
    tour.Wait(2);
    tour.Tap("UGUI/UGUIRoot/UIMyCenterView/MyCenter/List/Viewport/Content/Stage/Over/Side/Scene");
    tour.Arrive("Seting");
    AwaitAvatar(tour);
    tour.Picture("worn");
    MakeLook(tour, -260);
    MakeLook(tour, -520);
    tour.Picture("another");
    // A copy, since the record itself changes when another look is put on.
    const std::string before = MainAccountData::Instance()->userMould->mould_wear;
    tour.Tap(Page + "Foot/CurrentImageCardButton");
    tour.Until(
        [&] { return before != std::string(MainAccountData::Instance()->userMould->mould_wear); },
        "it isn't worn");
    tour.Picture("worn now");
    const std::size_t all = Count();
    // Moves on from the look just put on, so the one thrown away is another and the worn one can
    // be compared below.
    tour.Tap(Page + "Next");
    AwaitAvatar(tour);
    tour.Tap(Page + "Top/Actions/DeletImage");
    tour.Picture("thrown away?");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Until([=] { return Count() < all; }, "it is still there");
    AwaitAvatar(tour);
    tour.Picture("one less");
    tour.Tap(Page + "Top/Back");
    tour.Wait(2);
    tour.Picture("own page");
    // Read again after the deletion, as this is what the editor has to show.
    const std::string worn = HairOf(MainAccountData::Instance()->userMould->mould_wear);
    // The checks below tell the looks apart by their hair. If both had the same, they would pass
    // even with the wrong look in the editor.
    tour.Expect(worn != HairOf(before), "two looks have the same hair, which proves nothing");
    tour.Tap("Dress");
    tour.Arrive("UICharacter");
    // A reference, so that each try in the wait sees the player the editor has by then; it may be
    // null until the editor has made one.
    auto& edited = CustomManager::Instance()->testPlayer;
    tour.Until([&] { return edited && std::string(edited->bodyData->hair) == worn; },
               "the editor shows the look from before");
    tour.Picture("editor");
    tour.Tap("saveBtn");
    tour.Wait(1);
    // Nothing was changed in the editor, so saving must leave the hair as it was. An editor that
    // had kept the earlier look would write that one back here.
    tour.Expect(HairOf(MainAccountData::Instance()->userMould->mould_wear) == worn,
                "saving has put the look from before over the chosen one");
}
