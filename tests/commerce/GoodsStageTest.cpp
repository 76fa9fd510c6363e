// The picture of goods in a page: on the user, or alone.
#include "commerce/preview/GoodsStage.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/record/ElementModule.h"
#include "commerce/shop/GoodBase.h"
#include "config/account/MainAccountData.h"
#include "engine/device/Device.h"
#include "engine/templates/Template.h"
#include "engine/ui/Rectangle.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/ui/UiRoots.h"

using VantaClient::ClothType, VantaClient::CombineSkinMesh, VantaClient::ElementModule;

namespace {

// Dresses the user in a known top, trousers, shoes and hair and puts a stage on the screen. Models
// are loaded from a server within the test, whose address has to be set before the first Show.
class GoodsStageTest : public UiRoots {
protected:
    GoodsStageTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server_.Web();
        auto own = ElementModule::Instance()->CustomData =
            Create<VantaClient::UserMouldCustomData>();
        own->mould_gender = 2;
        own->mould_wear = R"({"clothSave": [{"id": 2, "strValue": "fe_top006"},
            {"id": 3, "strValue": "fe_btm008"}, {"id": 5, "strValue": "fe_sh004"}], "hairSave": "fe_toufa10"})";
        stage_ =
            engine::BuildTemplate("components/goods-stage", At("UGUI/UGUIRoot"))->Get<GoodsStage>();
        stage_->ThisNode().Rectangle().SetSize({1080, 1400});
    }
    // Runs before the members are destroyed, so writes that are still going on end while the
    // server and the stage exist.
    ~GoodsStageTest() override { AwaitWrites(); }

    // The slot decides what the garment replaces, so a test can put a made-up model in a real
    // place.
    static Shared<GoodBase> Garment(const std::string& model, ClothType slot) {
        return engine::FromJson<GoodBase>(*Json::Parse(
            Format(R"({"goods_id": "{0}", "goods_type_id": "1", "element": {"element_id": "{0}",
                "element_type_id": "4", "element_sub_type_id": "{1}", "model_prefab": "{0}"} })",
                   model, int(slot))));
    }
    // Waits until the stage reports back and gives whether all of the goods could be shown. Tests
    // that mustn't wait call Show of the stage itself.
    bool Show(const List<Shared<GoodBase>>& goods) {
        std::optional<bool> shown;
        stage_->Show(goods, [&](bool isAll) { shown = isAll; });
        Await([&] { return shown.has_value(); });
        return *shown;
    }
    // The models the avatar is meant to wear, sorted so that the order of the slots doesn't
    // matter. The hair isn't among them. It needs an avatar, so it can't be used while a thing
    // stands alone.
    std::string Worn() const {
        std::vector<std::string> models;
        for (const auto& [slot, garment] :
             stage_->Get<AvatarStage>()->Avatar()->Get<CombineSkinMesh>()->Wanted())
            models.push_back(garment.model);
        std::ranges::sort(models);
        return engine::Join(models, " ");
    }

    const Shared<GoodBase> hat_ = Garment("hat001", ClothType::Toushi),
                           dress_ = Garment("fe_dr023", ClothType::Lianyiqun),
                           shoes_ = Garment("fe_sh005", ClothType::PingXiezi);
    Ref<GoodsStage> stage_;

    LocalServer server_;
};

} // namespace

TEST_F(GoodsStageTest, GoodsComeOverWhatOneWears) {
    EXPECT_TRUE(Show({hat_}));
    EXPECT_EQ(Worn(), "fe_btm008 fe_sh004 fe_top006 hat001");
    // Each Show starts from the user's own look, not from the goods before: the hat is gone. An
    // empty list therefore gives back the own clothes.
    EXPECT_TRUE(Show({dress_, shoes_}));
    EXPECT_EQ(Worn(), "fe_dr023 fe_sh005") << "a dress takes the place of two, shoes of shoes";
    EXPECT_TRUE(Show({}));
    EXPECT_EQ(Worn(), "fe_btm008 fe_sh004 fe_top006");
    ExpectError("nothing_like_it"); // asked for with the rest of the look, and by itself
    ExpectError("nothing_like_it");
    EXPECT_FALSE(Show({Garment("nothing_like_it", ClothType::Toushi)}));
}

// Somebody taps through a list faster than it loads; the first tap has just opened the page.
TEST_F(GoodsStageTest, TheLastOfManyTapsCounts) {
    // In the first round the taps come at once, before anything could load. In the second, short
    // pauses let loads begin and overtake each other.
    for (bool isThere : {false, true}) {
        for (const auto& goods :
             {hat_, dress_, shoes_, hat_, Garment("hat002", ClothType::Toushi)}) {
            stage_->Show({goods});
            if (isThere)
                Run(0.02);
        }
        EXPECT_TRUE(Show({dress_}));
        // Waits for models of earlier taps that may still arrive. None may be put on: the dress
        // replaces top and trousers, and the shoes are the user's own again.
        Await([end = Clock::SinceStart() + 0.5] { return Clock::SinceStart() > end; });
        EXPECT_EQ(Worn(), "fe_dr023 fe_sh004");
    }
}

TEST_F(GoodsStageTest, WhoWaitsForLongIsTold) {
    Show({});
    auto waits = [&] { return stage_->ThisNode().Find("Waits")->IsActive(); };
    MainAccountData::Instance()->cdn_url = server_.Web() + "/content";
    // The path follows from the cdn_url above and the system of the device. The delay keeps this
    // model away long enough for the sign to appear.
    server_.Make("content/prefab/" + engine::Device::System() + "/far_away", "delay=1");
    stage_->Show({Garment("far_away", ClothType::Toushi)});
    Run(0.1);
    EXPECT_FALSE(waits()) << "most are there at once";
    Await(waits);
    // The sign has to go though the first hat is still loading, and that hat must not take the
    // place of this one later.
    stage_->Show({hat_}); // another hat, which is at hand
    Await([&] { return !waits(); });
    EXPECT_EQ(Worn(), "fe_btm008 fe_sh004 fe_top006 hat001");
}

TEST_F(GoodsStageTest, AThingStandsAloneThenOneselfAgain) {
    auto sofa = engine::FromJson<GoodBase>(*Json::Parse(R"({"goods_id": "s", "goods_type_id": "2",
                         "element": {"element_type_id": "3", "model_prefab": "sofa"}})"));
    EXPECT_TRUE(Show({hat_}));
    // The avatar makes room for the sofa, so there is none until a garment is shown again.
    EXPECT_TRUE(Show({sofa}));
    EXPECT_FALSE(stage_->Get<AvatarStage>()->Avatar());
    stage_->SeeAll();
    // Lets the camera reach its place before its height is compared with the one ViewOf works out.
    Run(1);
    auto camera = stage_->Get<AvatarStage>()->Scene()->GetBelow<engine::Camera>(Inactive::Include);
    EXPECT_NEAR(camera->ThisNode().LocalPosition().y, stage_->ViewOf({sofa}).eye.y, 0.01f)
        << "it stands in the middle";
    // Without model_prefab there is nothing to build, so the flat picture is shown and Show
    // reports false.
    auto plant = engine::FromJson<GoodBase>(*Json::Parse(R"({"goods_id": "p", "goods_type_id": "2",
                         "element": {"element_type_id": "3"}})"));
    auto picture = stage_->ThisNode().Find("Flat");
    EXPECT_FALSE(Show({plant})) << "it has no model";
    EXPECT_TRUE(picture->IsActive());
    EXPECT_FALSE(stage_->Get<AvatarStage>()->Scene()) << "the sofa would pass for it";
    EXPECT_TRUE(Show({hat_}));
    EXPECT_EQ(Worn(), "fe_btm008 fe_sh004 fe_top006 hat001");
    EXPECT_FALSE(picture->IsActive());
}

// What has bones is thought to be larger than it is, as it may stretch.
TEST_F(GoodsStageTest, PetsStandOnTheGround) {
    auto stage = stage_->Get<AvatarStage>();
    stage->ShowThing(engine::BuildTemplate("Model/pet_cat"));
    // Both are heights in the world, so the figure has to begin at the ground of its scene and not
    // above it.
    EXPECT_NEAR(stage->Scene()->FindDeep("Figure")->Position().y, stage->Scene()->Position().y,
                0.001f);
}

TEST_F(GoodsStageTest, NothingIsDrawnBehindAPage) {
    Show({hat_});
    // Taken once and kept, inactive or not, so the same camera can be watched while the page
    // covers it and after the page has gone.
    auto camera = stage_->Get<AvatarStage>()->Scene()->GetBelow<engine::Camera>(Inactive::Include);
    Run(0.1);
    EXPECT_TRUE(camera->IsRunning());
    auto page = engine::BuildTemplate("UI/Shop/UIShopDetail", At("UGUI/UILayerPop"));
    Run(0.1);
    EXPECT_FALSE(camera->IsRunning());
    Destroy(page);
    Run(0.1);
    EXPECT_TRUE(camera->IsRunning());
}

TEST_F(GoodsStageTest, OneSeesWhatTheGoodsAreAbout) {
    Show({dress_});
    // The upper edge of the view, taking seen as the distance from its middle to its edge.
    auto top = [this] {
        const auto all = stage_->ViewOf({dress_, shoes_});
        return all.eye.y + all.seen;
    };
    const float bare = top();
    Show({hat_});
    // The goods handed to ViewOf are the same as before; what changed is what the avatar wears. So
    // the view also depends on the last Show, and it has to leave more than 0.2 above for the hat.
    EXPECT_GT(top(), bare + 0.2f) << "there is room for a hat";
    auto view = [&](const Shared<GoodBase>& goods) { return stage_->ViewOf({goods}); };
    const auto whole = stage_->ViewOf({hat_, shoes_});
    // Shoes are looked at near the ground and a hat near the head, closer than the whole figure. A
    // dress needs as much room as the whole.
    EXPECT_LT(view(shoes_).eye.y, 0.3f);
    EXPECT_GT(view(hat_).eye.y, 1);
    EXPECT_LT(view(hat_).seen, whole.seen);
    EXPECT_EQ(view(dress_).seen, whole.seen);
    EXPECT_EQ(view(dress_).facing, 180);
    const auto bag = Garment("bag002", ClothType::Pijian);
    // The last of the goods decides the side: a bag after a dress turns the back to the viewer, a
    // dress after a bag the front.
    for (const auto& worn : {List<Shared<GoodBase>>{bag}, {dress_, bag}})
        EXPECT_LT(stage_->ViewOf(worn).facing, 90) << "that hangs on the back";
    EXPECT_EQ(stage_->ViewOf({bag, dress_}).facing, 180);
    auto chosen = Garment("fe_dr023", ClothType::Lianyiqun);
    // The goods can bring their own view: 0.2 is the x of the eye and 20 the turn about y, and
    // both replace the values worked out from the slot.
    chosen->goods_camera = "pos:0.2,-0.3,-3|rot:0,20,0";
    EXPECT_FLOAT_EQ(view(chosen).eye.x, 0.2f);
    EXPECT_FLOAT_EQ(view(chosen).angles.y, 20);
    EXPECT_LT(view(chosen).seen, whole.seen) << "nearer";
    // Not a number, far too large, and no number at all: such a position is dropped, and the eye
    // is where it is without goods_camera.
    chosen->goods_camera = "pos:nan,1e30,x";
    EXPECT_EQ(view(chosen).eye, whole.eye);
}
