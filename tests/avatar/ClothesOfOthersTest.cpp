// Bodies and clothes through changes: hidden and shown again, put on and taken off, told by others.
#include "avatar/CustomManager.h"
#include "avatar/PreloadRoleModel.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/face/ExpressionManager.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "avatar/record/SaveData.h"
#include "commerce/shop/GoodsOrder.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/data/Encode.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DetailLevels.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/files/Content.h"
#include "engine/gfx/Texture.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/scene/ClipPlayer.h"
#include "proto/records/UserClothElementData.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/web/TestServer.h"

using namespace VantaClient;
using engine::SkinnedMeshRenderer;

namespace {

// Default look of Build, and also what tests put back on after another one. It is the text
// CustomRoleCreater::Read takes: clothSave pairs a slot id with a model, and id 2 is the slot that
// the picture test later reads as ClothType::Shangyi. It has no bodySave, so wearing it says
// nothing about the body's shape.
constexpr const char* Juno = R"look(
    {"clothSave": [{"id": 2, "strValue": "fe_top006"}, {"id": 3, "strValue": "fe_btm008"},
                   {"id": 5, "strValue": "fe_sh004"}], "hairSave": "fe_toufa10"})look";

// Avatars are built through CustomManager against a local server, get other looks through Reload,
// ChangeCloth or ChangeBodyClothing, and are then judged by what is left in the scene: points of
// the far mesh, active nodes, names of pictures, filled slots. Building and dressing report back
// by callback, so the helpers wait for that before they return, and a test can read the result on
// its next line.
class ClothesOfOthersTest : protected OwnData, public World {
protected:
    // Each test starts with new account data, whose cdn_url leads to the local server. Members are
    // constructed before this body runs, so server_ can already be asked for its address although
    // it is declared last.
    ClothesOfOthersTest() {
        MainAccountData::Instance() = Create<MainAccountData>();
        MainAccountData::Instance()->cdn_url = server_.Web();
    }
    // A destructor's body runs before members and bases are taken down, so the wait for writes
    // happens while server_ and OwnData still exist.
    ~ClothesOfOthersTest() override { AwaitWrites(); }

    // Waits by the clock, for work that takes real time. The end is worked out once, in the
    // capture: begun at 12.0, Live(0.3) returns when the clock has passed 12.3.
    static void Live(double seconds) {
        Await([end = Clock::SinceStart() + seconds] { return Clock::SinceStart() > end; });
    }
    // Returns the controller below the node that CreatePlayer hands to its callback. The callback
    // writes to a local variable, so the wait has to come before the return.
    static Ref<CustomRoleController> Build(const RoleBuild& build = {}, const char* look = Juno) {
        Ref<Node> built;
        CustomManager::Instance()->CreatePlayer(
            "somebody", 2, [&](const Ref<Node>& avatar) { built = avatar; }, look, build);
        Await([&] { return bool(built); });
        Live(0.3);
        return built->GetBelow<CustomRoleController>();
    }
    // The tests that look at DetailLevels build their avatar with these options.
    static Ref<CustomRoleController> BuildSomebodyElse() {
        return Build({.combine = true, .clotheffect = false});
    }
    // Puts on a look given as text and returns after Reload has said that it is done. The callback
    // refers to a local variable here too, so the wait can't be left out.
    static void Wear(const Ref<CustomRoleController>& role, const std::string& look) {
        bool isDone = false;
        role->creater->Reload(role, CustomRoleCreater::Read(look), [&] { isDone = true; }, false);
        Await([&] { return isDone; });
        Run(0.02);
    }
    // The name has to be that of a model under models/avatar, since the result of the search is
    // dereferenced at once.
    static Ref<Node> Model(const char* name) {
        return (*engine::FindAsset<engine::Model>(std::string("models/avatar/") + name))->Build();
    }
    // The points of the one mesh that stands for all of them at a distance.
    static std::size_t FarPoints(const Ref<CustomRoleController>& role) {
        auto levels = role->Get<engine::DetailLevels>();
        // Level 1 is the far one, and its last renderer is the one that counts. Without levels,
        // with one level only, or without a skinned mesh the answer is 0, so a check for a minimum
        // fails instead of reading through null.
        auto far = levels && levels->levels.size() > 1
                       ? levels->levels[1]->renderers.back().As<SkinnedMeshRenderer>()
                       : nullptr;
        return far && far->GetMesh() ? far->GetMesh()->Points().size() : 0;
    }
    // In how many parts the clothes are drawn at a distance.
    static std::size_t FarParts(const Ref<CustomRoleController>& role) {
        // This goes to level 1 without asking whether there is one, so it is for roles from
        // BuildSomebodyElse.
        return role->Get<engine::DetailLevels>()->levels[1]->renderers.size();
    }

private:
    LocalServer server_;
};

} // namespace

// The user has switched others off in the room's settings; somebody changes clothes; then they are on again.
TEST_F(ClothesOfOthersTest, WhoChangesWhileHiddenStillHasABody) {
    auto role = BuildSomebodyElse();
    // The controller's node lies below the avatar's, and hiding the parent hides the whole avatar.
    auto avatar = role->ThisNode().Parent();
    // The same floor of 100 points is asked before hiding and after showing, so the later check
    // compares with an avatar that did have a far mesh.
    EXPECT_GT(FarPoints(role), 100u);
    avatar->SetActive(false);
    // Wear waits for Reload's callback, so this line also needs a change of clothes to finish
    // while the avatar is inactive.
    Wear(role, R"({"hairSave": "fe_toufa27"})");
    // Counted while still hidden, to be compared with the same look put on in sight.
    std::size_t parts = FarParts(role);
    avatar->SetActive(true);
    Run(0.02);
    EXPECT_TRUE(role->Get<engine::ClipPlayer>()->IsPlaying()) << "they blink";
    EXPECT_GT(FarPoints(role), 100u) << "hair and clothes without anybody in them";
    Wear(role, R"({"hairSave": "fe_toufa27"})");
    EXPECT_EQ(FarParts(role), parts) << "the same look, seen or not";
}

TEST_F(ClothesOfOthersTest, FeetAreThereFromAfarInAnyShoes) {
    auto role = BuildSomebodyElse();
    // The measure is the far mesh in Juno's clothes. The looks below name one garment in slot 50
    // and then nothing at all, and neither may leave fewer points than this. More are allowed, as
    // models differ in their number of points.
    std::size_t whole = FarPoints(role);
    Wear(role, R"({"clothSave": [{"id": 50, "strValue": "fe_sh005"}]})");
    EXPECT_GE(FarPoints(role), whole);
    Wear(role, "{}"); // they stay flat
    EXPECT_GE(FarPoints(role), whole);
}

// Their names are seen in the air at any distance, so they have to be, too.
TEST_F(ClothesOfOthersTest, NobodyIsTooFarAwayToBeSeen) {
    auto levels = BuildSomebodyElse()->Get<engine::DetailLevels>();
    auto camera = Create<Node>("camera")->Add<engine::Camera>();
    // Ninety units away, where the avatar takes up very little of the picture. It still has to
    // reach the height of the last level, as below that no level would apply.
    camera->ThisNode().SetPosition({0, 1, -90});
    EXPECT_GE(levels->HeightIn(*camera), levels->levels.back()->height);
}

// Who had an impossible shape can be seen again with the next look.
TEST_F(ClothesOfOthersTest, ImpossibleShapesDontLast) {
    // Nothing at all, a huge negative number, and one above the largest float, which is about
    // 3.4e38.
    for (const char* value : {"0", "-1e30", "1e39"}) {
        // A new avatar for each value, so that what one value did can't be mistaken for the work
        // of the next.
        auto role = BuildSomebodyElse();
        std::string parts;
        // Gives each body part the same value. With ids 1 and 2 and the value 0 this makes {"id":
        // 1, "floatValue": 0}, {"id": 2, "floatValue": 0}; the comma is left out while parts is
        // empty. The value is pasted in as text, so 1e39 reaches the reader as written and isn't
        // rounded to a float here.
        for (const auto& [id, part] : role->bodyData->bodyList)
            parts += Format("{0}{\"id\": {1}, \"floatValue\": {2}}", parts.empty() ? "" : ", ", id,
                            value);
        Wear(role, "{\"bodySave\": [" + parts + "], \"hairSave\": \"fe_toufa10\"}");
        Wear(role, Juno);
        float head = role->GetBonePos("Head")->Position().y;
        // A NaN or infinity left in the bones fails the first half, a finite but absurd height the
        // second.
        EXPECT_TRUE(std::isfinite(head) && std::abs(head) < 10) << value << ": " << head;
        Destroy(role->ThisNode().Parent());
    }
}

TEST_F(ClothesOfOthersTest, NobodyOutshinesTheSun) {
    // Read itself brings the channels into 0 to 1, so no avatar is needed: 1e30 becomes 1, -4
    // becomes 0, and 0.5 and 1 stay.
    auto look = CustomRoleCreater::Read(
        R"({"colorSave": [{"id": 1, "color": {"x": 1e30, "y": -4, "z": 0.5, "w": 1}}]})");
    EXPECT_EQ(look->colorSave[0]->color, Vector4(1, 0, 0.5f, 1));
}

// Somebody else says that they wear the user's own jumper, with another picture.
TEST_F(ClothesOfOthersTest, WhatTheySayLeavesOnesOwnAlone) {
    // Same element id and same model each time; only the picture tells one jumper from another.
    auto jumper = [](const char* picture) {
        auto piece = Create<UserClothElementData>();
        piece->element_id = "7";
        piece->model_prefab = "fe_top006";
        piece->model_mapping = picture;
        return piece;
    };
    auto module = ElementModule::Instance();
    // This one is the user's own, held by the module that is shared by all avatars.
    module->AddClothes({jumper("fe_top023_d2.png")});
    // Builds an avatar that wears element 7 in slot 2, with the pieces that came along with its
    // build, and tells which picture its material shows.
    auto picture = [](const RoleBuild& build) {
        auto worn = Build(build, R"({"clothSave": [{"id": 2, "strValue": "fe_top006"}],
                                     "clothElementSave": [{"id": 2, "strValue": "7"}]})")
                        ->Get<CombineSkinMesh>();
        auto shown = worn->EquipClothDic[ClothType::Shangyi]->GetBelow<SkinnedMeshRenderer>();
        return shown->GetMaterial()->GetTexture("_BaseMap")->Name();
    };
    // A piece that comes with the build goes before the module's piece with the same id, for this
    // avatar.
    EXPECT_EQ(picture({.pieces = {jumper("fe_top024_d2.png")}}), "fe_top024_d2.png");
    // A picture's name that climbs out of its folder isn't taken, and the module's piece is shown
    // instead, just as when no piece comes along.
    EXPECT_EQ(picture({.pieces = {jumper("../../secrets.png")}}), "fe_top023_d2.png");
    EXPECT_EQ(picture({}), "fe_top023_d2.png");
    // The module's own record must not have been overwritten by any of the three builds.
    EXPECT_EQ(std::string(module->FindWorn("fe_top006", "7")->model_mapping), "fe_top023_d2.png");
}

// A garment may bring the body that fits it, but that isn't for the next one.
TEST_F(ClothesOfOthersTest, TheOwnBodyComesBack) {
    auto role = Build();
    auto worn = role->Get<CombineSkinMesh>();
    // Fetched once and asked again later: the body is switched off and on, so this stays the same
    // node.
    auto body = role->GetBonePos("body");
    worn->ChangeCloth(ClothType::Taozhuang, Model("FE_standard"), "");
    Run(0.02);
    EXPECT_FALSE(body->IsActive());
    // A Shangyi takes the place of a Taozhuang, so the garment that brought its own body goes, and
    // the avatar's body has to return.
    worn->ChangeCloth(ClothType::Shangyi, Model("fe_top022"), "");
    Run(0.02);
    EXPECT_TRUE(body->IsActive());
}

// What goes with what, from either side.
TEST_F(ClothesOfOthersTest, APieceTakesThePlaceOfWhatItCovers) {
    using enum ClothType;
    struct {
        ClothType puts;
        // Worn before, and left afterwards. In the first case Lianyiqun is put on over Shangyi,
        // Xiazhuang and Xiezi; the first two go, so Lianyiqun and Xiezi are left. The pieces in
        // "on" are themselves put on one after the other, so they must be able to be worn
        // together.
        std::set<ClothType> on, wears;
    } cases[] = {{Lianyiqun, {Shangyi, Xiazhuang, Xiezi}, {Lianyiqun, Xiezi}},
                 {Lianyiqun, {Shangyi, Short_Xiazhuang}, {Lianyiqun}},
                 {Lianyiqun, {Taozhuang, Toushi}, {Lianyiqun, Toushi}},
                 {Taozhuang, {Shangyi, Xiazhuang}, {Taozhuang}},
                 {Taozhuang, {Shangyi, Short_Xiazhuang}, {Taozhuang}},
                 {Taozhuang, {Lianyiqun}, {Taozhuang}},
                 {Shangyi, {Lianyiqun}, {Shangyi}},
                 {Shangyi, {Taozhuang}, {Shangyi}},
                 {Shangyi, {Xiazhuang}, {Shangyi, Xiazhuang}},
                 {Xiazhuang, {Lianyiqun}, {Xiazhuang}},
                 {Xiazhuang, {Taozhuang}, {Xiazhuang}},
                 {Xiazhuang, {Shangyi, Short_Xiazhuang}, {Shangyi, Xiazhuang}},
                 {Short_Xiazhuang, {Lianyiqun}, {Short_Xiazhuang}},
                 {Short_Xiazhuang, {Taozhuang}, {Short_Xiazhuang}},
                 {Short_Xiazhuang, {Shangyi, Xiazhuang}, {Shangyi, Short_Xiazhuang}},
                 {Xiezi, {PingXiezi}, {Xiezi}},
                 {PingXiezi, {Xiezi}, {PingXiezi}}};
    auto worn = Build()->Get<CombineSkinMesh>();
    for (const auto& [puts, on, wears] : cases) {
        // Empties the slots left by the case before, as one avatar serves all cases. ChangeCloth
        // works on EquipClothDic, so the loop goes over a copy of it.
        for (const auto& [slot, garment] : Map(worn->EquipClothDic))
            worn->ChangeCloth(slot, {}, "");
        for (ClothType slot : on)
            worn->ChangeCloth(slot, Model("fe_top022"), "");
        // The model is the same for all slots, so what has to go is decided by the slot alone.
        worn->ChangeCloth(puts, Model("fe_top022"), "");
        std::set<ClothType> left;
        // A slot can stay in the map without a garment, and such a slot doesn't count as worn.
        for (const auto& [slot, garment] : worn->EquipClothDic)
            if (garment)
                left.insert(slot);
        EXPECT_EQ(left, wears) << EnumName(puts);
    }
}

// Whichever comes first.
TEST_F(ClothesOfOthersTest, APaintingLiesOverTheGarmentsPicture) {
    // Answers after 300 ms, so the garment's picture arrives well after the painting, which the
    // piece carries with it.
    TestServer slow([&](const TestServer::Question& question) {
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
        return question.path.contains("stripes.png")
                   ? TestServer::Ok(*engine::Content::Read("models/avatar/fe_btm008_mask.png"))
                   : "HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n";
    });
    auto role = Build();
    // Changed after Build, so that the avatar itself is still loaded from the quick server.
    MainAccountData::Instance()->cdn_url = slow.Address("");
    auto piece = Create<UserClothElementData>();
    piece->model_mapping = "stripes.png";
    // The painting travels inside the piece as Base64, while model_mapping only names a picture to
    // be fetched.
    piece->model_mapping_json =
        engine::ToBase64(*engine::Content::Read("models/avatar/fe_top006_mask.png"));
    Ref<Node> top;
    CustomManager::Instance()->ChangeBodyClothing(
        role, "fe_top022", ClothType::Shangyi, "", piece, [&](const Ref<Node>& it) { top = it; },
        false);
    Await([&] { return bool(top); });
    // Longer than the server's 0.3 seconds, so the late picture has had its chance to replace the
    // painting.
    Live(0.5);
    auto shown = top->GetBelow<SkinnedMeshRenderer>()->GetMaterial()->GetTexture("_BaseMap");
    EXPECT_NE(shown->Name(), "stripes.png") << "the painting is lost";
}

// The mesh that is shown from afar has no eyelids.
TEST_F(ClothesOfOthersTest, WhoSleepsHasEyelidsHoweverFarAwayTheyLie) {
    auto camera = Create<Node>("Camera")->Add<engine::Camera>();
    camera->ThisNode().SetPosition({0, 1, -8});
    auto role = BuildSomebodyElse();
    // Looks for a face mesh that is in sight and has the blend shape for the lids; a negative
    // index means that it has none. The short run first lets the change of level take effect.
    auto hasEyelids = [&] {
        Run(0.04);
        return std::ranges::any_of(role->FaceMeshes(), [](const auto& part) {
            return part && part->IsSeen() && part->GetMesh()->FindBlendShape("YOUYANKAIHE") >= 0;
        });
    };
    EXPECT_FALSE(hasEyelids());
    // From here on the detailed face has to stay in sight although the camera hasn't moved.
    ExpressionManager::Instance()->CloseEyes(&role->ThisNode());
    EXPECT_TRUE(hasEyelids());
    Wear(role, Juno); // as their clothes come
    EXPECT_TRUE(hasEyelids());
    // Awake again, the avatar may go back to the far mesh.
    ExpressionManager::Instance()->Blink(&role->ThisNode());
    EXPECT_FALSE(hasEyelids());
}

// Pieces that are sold together
TEST_F(ClothesOfOthersTest, ASetIsOrderedOnce) {
    auto role = Build();
    List<Shared<UserClothElementData>> set;
    // All three share one goods_id. The cap is never put on, but belongs to what is bought.
    for (const char* id : {"top", "trousers", "cap"}) {
        auto piece = Create<UserClothElementData>();
        piece->element_id = id;
        piece->goods_id = "set";
        piece->element_jb = "10";
        set.push_back(piece);
    }
    ElementModule::Instance()->AddClothes(set);
    auto worn = role->Get<CombineSkinMesh>();
    // The last argument ties the garment to its piece in the module, and through that to its
    // goods_id.
    worn->ChangeCloth(ClothType::Shangyi, Model("fe_top022"), "top");
    worn->ChangeCloth(ClothType::Xiazhuang, Model("fe_btm005"), "trousers");
    CustomManager::Instance()->testPlayer = role;
    std::vector<std::string> ordered;
    Callback<> bought;
    // Stands in for the shop: it notes what is asked for and keeps the callback, so that the test
    // decides when the purchase is done.
    Callback<Any, Callback<>, Callback<Json>> shop = [&](const Any& goods, const Callback<>& done,
                                                         const Callback<Json>&) {
        ordered = goods.As<std::vector<std::string>>();
        bought = done;
    };
    Watcher::On(MessageTypes::Open_CommonBuy_Shop, shop);
    CustomManager::Instance()->CheckGoodsAndSave({}, {});
    // Two worn pieces of the same goods make one order, not two.
    EXPECT_EQ(ordered, std::vector<std::string>{"set"});
    AllowErrors(""); // no server keeps the look
    Watcher::Dispatch(GoodsOrder::Bought, ordered);
    bought();
    // Also the cap: buying the goods gives all of its pieces.
    for (const auto& piece : set)
        EXPECT_EQ(piece->haved, 1) << std::string(piece->element_id);
    // The callback refers to locals of this test, and the manager lives on after it, so both have
    // to be let go here.
    Watcher::Off(MessageTypes::Open_CommonBuy_Shop, shop);
    CustomManager::Instance()->testPlayer = nullptr;
}
