// Painting a scene together with others: what is chosen, worn, paid for and saved.
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "editor/cobuild/LabelDataList.h"
#include "editor/cobuild/MatInfo.h"
#include "editor/cobuild/MatsSubItem.h"
#include "editor/cobuild/OutlineSetData.h"
#include "editor/cobuild/SpecialSceneControl.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "player/CameraController.h"
#include "scene/document/CustomScenesData.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/ui/UiRoots.h"
#include "tour/Guest.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

namespace {

// Paints a scene through its controller, against a local server. A tap on the mark of a part asks
// for the paints on offer, OutlineSetData keeps them and the choice, and the choice goes onto that
// part of all copies of the thing. SaveSet first buys what ToPay() still lists and then saves the
// scene. The numbers are the parts' places in the comma-separated material, so Walls = 1 is the
// second field.
constexpr int Walls = 1, Door = 3, Shutters = 5; // of lane_house

// The controller and the paints are reached through Instance() and outlive a test, so the
// destructor has to close the visit before the next test opens one.
class SpecialSceneTest : public UiRoots {
protected:
    SpecialSceneTest() {
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
        CameraController::GetInstance()->Init();
        *PROTOCOLS::URL = server.Api();
        // The controller gets Ann's token and id, so its purchases and scenes are hers, and
        // ann->Ask sees them on the server.
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->token = ann->token;
        MainAccountData::Instance()->userBase->user_id = ann->id;
        constexpr auto id = EnumUIController::CommonBuildSceneController;
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
        scene->scene_data = Create<SceneData>();
        scene->scene_data->tqv_Extend = Create<SpecialSceneExtend>();
        // One floor, still empty: Place appends to mbuilds[0] and needs it to be there.
        scene->scene_data->mbuilds = {{}};
        visit->SetValue(true, "lemon-lane", scene);
        for (auto& house : houses)
            house = Place("lane_house");
    }
    ~SpecialSceneTest() override { visit->Close(); }

    // The scene and the element get the same record, as the scene is what will be saved and the
    // element is what is seen. It works at any time during the visit, so a test can add a house
    // after painting.
    Ref<SceneElement> Place(const std::string& thing) {
        auto record = Create<BuildsData>();
        record->id = thing;
        scene->scene_data->mbuilds[0].push_back(record);
        auto element = engine::BuildTemplate("Model/together/" + thing)->GetOrAdd<SceneElement>();
        element->SetInfo(record, nullptr, false, false);
        return element;
    }
    // Gives null if the thing has no such part. The callers use the result at once, so ask only
    // for parts it has.
    Ref<LabelDataList> Mark(const Ref<SceneElement>& thing, int part) {
        Ref<LabelDataList> found;
        visit->ForEachMark({[&](const Ref<LabelDataList>& mark) {
            if (mark->sceneElement == thing && mark->index == part)
                found = mark;
        }});
        return found;
    }
    // Returns as soon as no request is under way, so call it after the step that sends one. The
    // short run afterwards leaves time for what follows from the answers.
    static void AwaitAnswers() {
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(0.1);
    }
    // `set` is the name of the paint's set.
    void Paint(int part, const std::string& set, const Ref<engine::Material>& material) {
        Mark(houses[0], part)->Tap();
        AwaitAnswers();
        const auto* kind = paints->decors.Get(set);
        ASSERT_TRUE(kind) << set;
        // The material is handed in ready-made, so it needn't belong to the paint: one test wears
        // frost under the name of "Lemonade".
        paints->SelectIndexMat((*kind)[0], material);
    }
    Ref<engine::Material> Worn(int house, int part) {
        return Mark(houses[house], part)->MeshRender->GetMaterial();
    }
    std::size_t SavedScenes() { return ann->Ask("scene/sceneMine")["scene_list"]["list"].Size(); }

    LocalServer server;
    Ref<Guest> ann = Create<Guest>(server.Api(), "Ann");
    Shared<CustomScenesData> scene = Create<CustomScenesData>();
    Ref<SpecialSceneControl> visit = SpecialSceneControl::Instance();
    Ref<OutlineSetData> paints = OutlineSetData::Instance();
    Ref<SceneElement> houses[2];
    Ref<engine::Material> frost = Create<engine::Material>("surface");
};

} // namespace

TEST_F(SpecialSceneTest, AllCopiesArePaintedAlsoThoseThatComeLater) {
    Paint(Walls, "First frost", frost);
    // Placed after the choice was made, so nothing but its own arrival can bring the paint onto
    // it.
    auto late = Place("lane_house");
    EXPECT_EQ(Worn(0, Walls), frost);
    EXPECT_EQ(Worn(1, Walls), frost);
    EXPECT_EQ(Mark(late, Walls)->MeshRender->GetMaterial(), frost);
    EXPECT_EQ(Mark(late, Walls)->isLabel(), LabelDataList::ToBuy);
    EXPECT_NE(Worn(0, Door), frost);
    EXPECT_EQ(Mark(late, Door)->isLabel(), LabelDataList::Unchanged);
}

TEST_F(SpecialSceneTest, APaintOnSeveralPartsIsPaidOnce) {
    Paint(Door, "First frost", frost);
    Paint(Shutters, "First frost", frost);
    // Costs nothing, so it must not appear in ToPay(). Door and shutters share frost_wood, which
    // leaves one entry for three painted parts.
    Paint(Walls, "Lemonade", frost);
    ASSERT_EQ(paints->ToPay().size(), 1u);
    EXPECT_EQ(paints->ToPay()[0]->mapping_id, "frost_wood");
    paints->AddBought("frost_wood");
    EXPECT_TRUE(paints->ToPay().empty());
    // Painted and paid through the first house, looked up at the second: the label has to change
    // on every copy.
    EXPECT_EQ(Mark(houses[1], Door)->isLabel(), LabelDataList::Owned);
}

TEST_F(SpecialSceneTest, AnAnswerToAnEarlierChoiceIsForNobody) {
    // Holds back only the first answer, the one for the walls, so that it arrives after the one
    // for the door.
    server.Make("scene/sceneElementMappingNew", "delay=0.4&times=1");
    Mark(houses[0], Walls)->Tap();
    Mark(houses[0], Door)->Tap();
    AwaitAnswers();
    // With no paints at all the loop below would check nothing and pass.
    ASSERT_FALSE(paints->decors.empty());
    for (const auto& [kind, offered] : paints->decors)
        EXPECT_TRUE(std::string_view(offered[0]->mapping_id).ends_with("_wood")) << kind;
}

TEST_F(SpecialSceneTest, NothingIsSavedThatIsNotPaid) {
    Paint(Walls, "First frost", frost);
    // Somebody has painted it before.
    scene->scene_data->mbuilds[0][1]->material = ",,lemonade_roof,,,";
    // Refuses one purchase. The paint must then stay unpaid and no scene may be saved; the next
    // SaveSet gets through.
    server.Make("scene/sceneElementMappingBuy", "refuse=888886&times=1");
    AllowErrors("888886");
    visit->SaveSet("scenes/lane.webp");
    AwaitAnswers();
    EXPECT_EQ(paints->ToPay().size(), 1u);
    EXPECT_EQ(SavedScenes(), 0u);

    visit->SaveSet("scenes/lane.webp");
    visit->SaveSet("scenes/lane.webp"); // tapped twice
    // Waits for the scene itself, then for the remaining requests, so that a second scene from the
    // second tap would be counted too.
    Await([&] { return SavedScenes() > 0; });
    AwaitAnswers();
    EXPECT_EQ(SavedScenes(), 1u);
    const std::string room =
        ann->Ask("scene/sceneMine")["scene_list"]["list"][0]["scene_id"].AsText();
    const Json things =
        ann->Ask("room/roomScene", {{"room_id", room}})["scene"]["scene_data"]["mbuilds"][0];
    // The second house keeps the roof it had in field 2 and gains the walls in field 1:
    // ",,lemonade_roof,,," becomes ",frost_wall,lemonade_roof,,,".
    EXPECT_EQ(things[0]["material"], ",frost_wall,,,,");
    EXPECT_EQ(things[1]["material"], ",frost_wall,lemonade_roof,,,");
    EXPECT_TRUE(scene->scene_data->tqv_Extend) << "one goes on painting";
}

TEST_F(SpecialSceneTest, WhoWouldLoseTheirPaintIsAskedFirst) {
    // Tells whether leaving would raise the question, and closes it again so that the next call
    // doesn't find the old one.
    auto isAsked = [] {
        Whereabouts::AskFirst({});
        Run(0.1);
        const bool is = bool(Node::FindInWorld("LeaveQuestion"));
        LeaveQuestion::Close();
        return is;
    };
    EXPECT_FALSE(isAsked());
    Paint(Walls, "First frost", frost);
    EXPECT_TRUE(isAsked());
    const auto paint = (*paints->decors.Get("First frost"))[0];
    // Makes the first save slow, which leaves a gap between the paint being paid and the scene
    // being saved.
    server.Make("scene/sceneRedecorateSave", "delay=0.5&times=1");
    // In the first round the paint is chosen again within that gap, so the finished save doesn't
    // cover it and the question must still come. The second save covers it, and nobody is asked.
    // Each save makes one more scene, hence SavedScenes() == saves.
    for (std::size_t saves : {1, 2}) {
        visit->SaveSet("scenes/lane.webp");
        Await([&] { return paints->ToPay().empty(); });
        const bool comesLate = saves == 1; // this paint is chosen when the rest is on its way
        if (comesLate)
            paints->SelectIndexMat(paint, frost);
        Await([&] { return SavedScenes() == saves; });
        AwaitAnswers();
        EXPECT_EQ(isAsked(), comesLate);
    }
}

TEST_F(SpecialSceneTest, WhatIsBoughtLeavesTheBill) {
    const std::string page = "UGUI/UGUIRoot/CommonBuildSceneView/CommonBuildScene/";
    SendMessage(GameCustomEvent::CommonBuildSceneView);
    Paint(Walls, "First frost", frost);
    Run(0.5);
    Tap(page + "up/sure");
    Run(0.5);
    EXPECT_EQ(TextAt(page + "down/ju_BG/hj/Text/Label"), "60");
    // The purchase succeeds and only the saving fails. The paint is theirs nevertheless, so the
    // bill must fall from 60 to 0.
    server.Make("scene/sceneRedecorateSave", "refuse=500&times=1");
    AllowErrors("500");
    visit->SaveSet("scenes/lane.webp");
    AwaitAnswers();
    EXPECT_EQ(TextAt(page + "down/ju_BG/hj/Text/Label"), "0");
    Tap(page + "down/select/gwc");
    for (const auto& offer : Node::FindBehaviours<MatsSubItem>())
        EXPECT_FALSE(offer->ThisNode().Find("Buy_BG")->IsActive()) << "it can be bought again";
}

TEST_F(SpecialSceneTest, APaintThatComesLateIsOnTheBill) {
    const std::string page = "UGUI/UGUIRoot/CommonBuildSceneView/CommonBuildScene/";
    SendMessage(GameCustomEvent::CommonBuildSceneView);
    Mark(houses[0], Walls)->Tap();
    AwaitAnswers();
    Run(0.5);
    Tap(page + "up/sure");
    Run(0.5);
    EXPECT_EQ(TextAt(page + "down/ju_BG/hj/Text/Label"), "0");
    // The bill is open already when the paint is chosen. No Run follows, so the sum has to change
    // within this call.
    paints->SelectIndexMat((*paints->decors.Get("First frost"))[0], frost);
    EXPECT_EQ(TextAt(page + "down/ju_BG/hj/Text/Label"), "60");
}

TEST_F(SpecialSceneTest, APaintWhoseReceiptIsLostIsTheirsAllTheSame) {
    Paint(Walls, "First frost", frost);
    // The server carries out the purchase but its answer gets lost. The client must find out that
    // the paint is owned, and bring its own balance to what the server has.
    server.Make("scene/sceneElementMappingBuy", "lose=1&times=1");
    AllowErrors("partial file");
    visit->SaveSet("scenes/lane.webp");
    AwaitAnswers();
    EXPECT_TRUE(paints->ToPay().empty());
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb,
              ann->Ask("user/userInfo")["user_info"]["jb"].AsInt());
    // Saving must now work without a second payment for the paint.
    visit->SaveSet("scenes/lane.webp");
    Await([&] { return SavedScenes() > 0; });
    AwaitAnswers();
}
