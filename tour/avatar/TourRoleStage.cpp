// The tour over the stage where a new user can make their character.
#include "account/LoginInData.h"
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/create/RoleCreateData.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "avatar/create/stage/SceneRoleSceneCont.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "engine/input/Touch.h"
#include "net/socket/Networker.h"
#include "scene/SScenesManager.h"
#include "tour/MakeTrouble.h"
#include "tour/Tour.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

// Passes when the stage stands at exactly this step, not somewhere beyond it, so the calls have to
// follow the order of the stage. The stage must exist, since its instance is asked directly.
static void Reach(Tour& tour, SceneRoleSelectType step, double seconds) {
    tour.Until(
        [=] { return SceneRoleSceneCont::GetInstance()->MSceneRoleSelectTypeCont() == step; },
        "the stage doesn't get as far as " + EnumName(step), seconds);
}

// Below the editor's page.
static std::string In(const std::string& path) {
    return "UGUI/UILayerPop/CustomRoleView/UICustomRole/" + path;
}

// Begins at SelectRole and ends at ShowBodyMove with Confirm still untapped; End taps it. In
// between it goes back twice: from the editor to the boards for a second look, and from the face
// to the clothes.
static void GetDressed(Tour& tour) {
    using enum SceneRoleSelectType;
    tour.Tap("Stage/mRolePaiZi/mSceneRoleSelect/mPaiZiTran/board2/Board");
    tour.Until([] { return bool(SceneRoleSceneCont::GetInstance()->mRenderRole); },
               "no avatar comes");
    for (const char* moment : {"ground", "grows", "appears", "shows-itself", "still"}) {
        tour.Picture(moment);
    }
    tour.Arrive(In("Foot/Confirm"));
    tour.Picture("walks");
    // Copied as text, because testPlayer is asked again after the second board is tapped. The hair
    // serves as the mark of a look, so the check needs two boards whose looks differ in it.
    const std::string first = CustomManager::Instance()->testPlayer->bodyData->hair;
    tour.Tap(In("Top/Back"));
    Reach(tour, SelectRole, 5);
    tour.Wait(1.5);
    tour.Picture("another");
    tour.Drag("Stage/mRolePaiZi/mSceneRoleSelect/mPaiZiTran/board2/Board", {400, 0});
    tour.Wait(1.2);
    tour.Tap("Stage/mRolePaiZi/mSceneRoleSelect/mPaiZiTran/board1/Board");
    tour.Arrive(In("Foot/Confirm"));
    tour.Expect(CustomManager::Instance()->testPlayer->bodyData->hair != first,
                "the look that was chosen before comes again");
    tour.Wait(3);
    tour.Picture("nearer");
    Reach(tour, SelectClothMove, 12);
    tour.Picture("clothes");
    tour.Tap(In("Foot/Confirm"));
    Reach(tour, SelectFaceMove, 5);
    tour.Picture("face");
    // Back leads from the face to the clothes, so Confirm has to be tapped once more to reach the
    // face, and again to leave it.
    tour.Tap(In("Top/Back"));
    Reach(tour, SelectClothMove, 5);
    tour.Picture("clothes-again");
    tour.Tap(In("Foot/Confirm"));
    Reach(tour, SelectFaceMove, 5);
    tour.Tap(In("Foot/Confirm"));
    tour.Wait(1.5);
    tour.Picture("whole-body");
    Reach(tour, ShowBodyMove, 8);
    tour.Picture("confirm");
}

static void End(Tour& tour) {
    // Set before Confirm, so that the first save is refused and the billboard comes up. As times
    // is 1, the save after Sure can go through and the stage can close.
    MakeTrouble("user/mouldSave", "refuse=500&times=1");
    tour.Tap(In("Foot/Confirm"));
    tour.Picture("on-the-way");
    tour.Until([] { return bool(Node::FindBehaviour<HintBillboard>()); },
               "nobody says that the look isn't kept");
    tour.Picture("again");
    auto yes =
        engine::Touch::Tap(Node::FindBehaviour<HintBillboard>()->ThisNode().FindDeep("Sure"));
    tour.Expect(yes.has_value(), yes ? "" : yes.error());
    tour.Until([] { return !SceneRoleSceneCont::GetInstance(); }, "the stage stays");
    tour.Until([] { return Networker::GetInstance()->Silence() > 0; }, "the new user isn't online");
    tour.Arrive("UIHome11");
    tour.Wait(2);
    tour.Picture("hub");
}

// Who has a look gets it as it is, and is in the hub again.
static void TakeAnother(Tour& tour) {
    using enum SceneRoleSelectType;
    // The callback writes here through a reference, so this has to live until the wait below has
    // seen it.
    bool isThere = false;
    auto request = Create<RoleCreateData>();
    request->isFirst = false;
    request->OnCreateComplete = [&](const Shared<MouldSystemCopyData>&) { isThere = true; };
    const std::string worn = VantaClient::ElementModule::Instance()->CurMouldId;
    SScenesManager::GetInstance()->LoadScene("RoleStage");
    tour.Until([] { return bool(SceneRoleSceneCont::GetInstance()); }, "the stage doesn't open");
    SendMessage(GameCustomEvent::Open_RoleCreateView, request);
    Reach(tour, SelectGender, 8);
    tour.Wait(1.5);
    tour.Arrive("backBtn");
    tour.Tap("Stage/mGenderPaiZi/woman/Board");
    Reach(tour, InitData, 3);
    tour.Tap("NextBtn");
    Reach(tour, SelectRole, 5);
    tour.Wait(1.5);
    tour.Tap("Stage/mRolePaiZi/mSceneRoleSelect/mPaiZiTran/board1/Board");
    // Both are needed: the callback has run, and the stage is gone.
    tour.Until([&] { return isThere && !SceneRoleSceneCont::GetInstance(); }, "the stage stays");
    tour.Expect(worn == std::string(VantaClient::ElementModule::Instance()->CurMouldId),
                "the user wears the new look already");
    tour.Picture("hub-again");
}

void TourRoleStage(Tour& tour) {
    using enum SceneRoleSelectType;
    auto data = Create<LoginInData>();
    data->loginType = LoginInData::Device;
    data->token = "somebody on a stage";
    // Emptied first, or an id left from before would end the wait below at once, before the login
    // has brought one.
    RoleCreateDataModel::Instance()->mould_id.clear();
    SendMessage(GameCustomEvent::StartLogin, data);
    tour.Until([] { return !RoleCreateDataModel::Instance()->mould_id.empty(); },
               "no look is chosen");

    // Set before the scene loads, so that the first two requests are refused and the third can be
    // answered.
    MakeTrouble("user/mouldSystem", "refuse=500&times=2"); // it asks the server again
    SScenesManager::GetInstance()->LoadScene("RoleStage");
    tour.Wait(1.5);
    tour.Picture("begins");
    Reach(tour, SelectGender, 8);
    tour.Wait(1.5);
    tour.Picture("gender");
    tour.Tap("Stage/mGenderPaiZi/woman/Board");
    Reach(tour, InitData, 3);
    tour.Picture("name");
    tour.Tap("NextBtn");
    Reach(tour, SelectRole, 5);
    tour.Wait(1.5);
    tour.Picture("looks");
    tour.Drag("Stage/mRolePaiZi/mSceneRoleSelect/mPaiZiTran/board1/Board", {-400, 0});
    tour.Picture("turned");
    // Back from the boards goes to the gender, not to the name, so the name page is passed again
    // for the man.
    tour.Tap("backBtn");
    Reach(tour, SelectGender, 3);
    tour.Wait(1.2);
    tour.Tap("Stage/mGenderPaiZi/man/Board");
    Reach(tour, InitData, 3);
    tour.Tap("NextBtn");
    Reach(tour, SelectRole, 5);
    tour.Wait(1.5);
    tour.Picture("other-looks");
    // The order matters: GetDressed leaves the editor open for End, and End reaches the hub with a
    // worn look, which TakeAnother expects to find unchanged.
    GetDressed(tour);
    End(tour);
    TakeAnother(tour);
}
