// Clothes from a rack: tried on, bought with enough money, and otherwise given back whatever happens. The local server
// sells them.
#include "avatar/CustomManager.h"
#include "avatar/body/CustomRoleController.h"
#include "avatar/record/ElementModule.h"
#include "avatar/record/RoleCustomData.h"
#include "commerce/adverts/AdController.h"
#include "commerce/preview/GoodsLook.h"
#include "commerce/shop/GoodsOrder.h"
#include "commerce/shop/ShopModel.h"
#include "commerce/shop/ShopProxy.h"
#include "components/CLoadComponent.h"
#include "components/shopping/ShopBuyUI.h"
#include "components/shopping/WearClothComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/input/Pointers.h"
#include "engine/physics/CharacterController.h"
#include "engine/ui/Label.h"
#include "engine/ui/Theme.h"
#include "net/http/PROTOCOLS.h"
#include "player/Player.h"
#include "player/PlayerController.h"
#include "scene/RefreshSceneController.h"
#include "tests/Await.h"
#include "tests/LocalServer.h"
#include "tests/components/Thing.h"
#include "tests/ui/UiRoots.h"
#include "tour/Guest.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

namespace {

constexpr const char* Own = R"({"gender": 2, "clothSave": [{"id": 2, "strValue": "fe_top006"},
    {"id": 3, "strValue": "fe_btm008"}, {"id": 5, "strValue": "fe_sh004"}]})";
// In the form that Worn() returns: sorted by name, with a space after each, the last one included.
constexpr const char* OwnClothes = "fe_btm008 fe_sh004 fe_top006 ";

// Takes the place of a provider of reward clips. It shows nothing and keeps the callback for the
// end of the clip, so a test decides when the clip is over and how it ended.
class Clips final : public AdInterface {
public:
    static Shared<Clips> Begin() {
        auto clips = Create<Clips>();
        AdController::GetInstance()->mAdDic[MediationAdType::RewardVideo] = clips;
        return clips;
    }
    // Empty until ShowAd has run, so "Watch" has to be tapped before a test calls it.
    Callback<bool> closed;
    void ShowAd(const std::string&, const Callback<>&, const Callback<>&,
                const Callback<bool>& close, const Callback<>&) override {
        closed = close;
    }
};

// Gives each test a user on the local server, an avatar in that user's own clothes and a player to
// carry it. Worn() tells what the avatar has on, Cart() what the open panel would sell, and Kept()
// what the server has saved; the tests compare these three, since trying on must change the first
// two but not the last.
class RackTest : public UiRoots {
protected:
    RackTest() {
        engine::BuildTemplate("UI/Common/UILoading", At("UGUI/UILayerSys"));
        *PROTOCOLS::URL = server.Api();
        self = Create<Guest>(server.Api(), "Juno");
        // The server is given the same look that the avatar is built from below, so Worn() and
        // Kept() start out with the same clothes.
        self->Ask("user/mouldSave", {{"mould_gender", "2"}, {"mould_wear", Own}});
        auto account = MainAccountData::Instance() = Create<MainAccountData>();
        // With the guest's token and id the client acts as the same user as self, so what one buys
        // the other owns.
        account->token = self->token;
        account->cdn_url = server.Web() + "/content";
        account->userBase->user_id = self->id;
        // The tests count on these sums: a dress at 620 jb is within reach, while 272 zs for a hat
        // and glasses is not.
        account->userBase->jb = 5000;
        account->userBase->zs = 200;
        VantaClient::ElementModule::Begin(self->id);
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
            EnumUIController::SceneShopBuyClothController, "SceneShopBuyClothController");
        Ref<Node> avatar;
        CustomManager::Instance()->CreatePlayer(
            2, [&](const Ref<Node>& built) { avatar = built; }, Own);
        // The callback writes to a local variable, so the constructor must not go on before it has
        // been called.
        Await([&] { return bool(avatar); });
        auto player = Create<Node>("Player");
        avatar->SetParent(player);
        player->Add<engine::CharacterController>();
        PlayerController::GetInstance()->SetRole(player->Add<Player>());
        EXPECT_EQ(Worn(), OwnClothes);
    }
    // This body runs before the members are destroyed, so loading and writing can finish while the
    // server is still there.
    ~RackTest() override {
        Await([] { return !Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"); });
        AwaitWrites();
    }

    static Ref<WearClothComponent> Rack(const std::string& clothes) {
        auto node = Create<Node>("rack");
        // The clothes are part of the thing's id, so racks with different clothes don't share one.
        PlaceThing(node, "rack of " + clothes,
                   Format(R"({"componentkey":"WearClothSave","wearData":"{0}"})", clothes));
        return node->Get<WearClothComponent>();
    }
    static std::string Worn() {
        // A set, so a model that fills several slots is named once and the order doesn't depend on
        // the slots.
        std::set<std::string> names;
        for (const auto& [slot, garment] : OwnLook::Worn())
            names.insert(garment.model);
        std::string all;
        for (const std::string& name : names)
            all += name + " ";
        return all;
    }
    // Ids come in the order of the cart, unlike the sorted names of Worn(). The result is empty
    // both for an empty cart and when there is no panel.
    static std::string Cart() {
        std::string ids;
        if (auto panel = ShopBuyUI::Instance())
            for (const auto& piece : panel->Cart())
                ids += std::string(piece.goods->goods_id) + " ";
        return ids;
    }
    static void TryOn(const Ref<WearClothComponent>& rack, const std::string& cart) {
        rack->ClickEventHandler(true);
        // The cart must match exactly, order and last space included. The short run after it lets
        // the avatar and the panel catch up.
        Await([&] { return Cart() == cart; });
        Run(0.1);
    }
    // What later visitors see of the user, and what there is after the next start.
    std::string Kept() {
        Json look = self->Ask("user/mouldData", {{"mould_id", self->id}})["mould_data"];
        std::string all;
        // The look is JSON kept as text within JSON, so it has to be parsed a second time. The
        // names stay in the saved order.
        auto wear = Json::Parse(look["mould_wear"].AsText());
        for (const Json& cloth : (*wear)["clothSave"].Items())
            all += cloth["strValue"].AsText() + " ";
        return all;
    }
    // The panel must be open, as its instance is used without a check.
    static void TapIn(const char* node) { Tap(ShopBuyUI::Instance()->ThisNode().FindDeep(node)); }

    LocalServer server;
    Ref<Guest> self;
};

} // namespace

TEST_F(RackTest, WhatIsPaidForStaysOn) {
    auto rack = Rack("fe_dr023,hat001,glasses002");
    TryOn(rack, "fe_dr023 hat001 glasses002 ");
    EXPECT_EQ(Worn(), "fe_dr023 fe_sh004 glasses002 hat001 ");
    auto panel = ShopBuyUI::Instance();
    // The dress costs 620 jb. The hat at 260 zs and the glasses at 12 make 272, which is more than
    // the 200 there are.
    EXPECT_EQ(panel->jbcount, 620);
    EXPECT_EQ(panel->zsCount, 272);
    auto isEnough = [&](const char* total) {
        // A total that the user can't pay is written in the theme's danger colour, so any other
        // colour means enough.
        return panel->ThisNode().FindDeep(total)->Get<engine::Label>()->Colour() !=
               engine::Theme::Current().colours["danger_text"];
    };
    EXPECT_TRUE(isEnough("m_jbBuy_text"));
    EXPECT_FALSE(isEnough("m_zsBuy_text"));
    TapIn("m_gwc_button");
    TapIn("m_settleAccounts_button");
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "Not enough money");
    // The goods stand in the order of the rack's clothes, so index 1 is the hat. Without it 12 zs
    // remain to be paid.
    panel->RemoveItemEvent(rack->goodsLists[1]);
    Run(0.1);
    EXPECT_EQ(Worn(), "fe_dr023 fe_sh004 glasses002 ");
    // Trying on has saved nothing: the server still has the user's own clothes.
    EXPECT_EQ(Kept(), "fe_top006 fe_btm008 fe_sh004 ");

    // The delay keeps the first purchase under way while the second call comes. The balances below
    // show that just one was paid.
    server.Make("shop/shopGoodsBuy", "delay=0.3");
    panel->SettleAccountsEventHandle();
    panel->SettleAccountsEventHandle();
    EXPECT_FALSE(panel->ThisNode().FindDeep("m_Know_button")->IsActive());
    Await([&] { return panel->ThisNode().FindDeep("m_Know_button")->IsActive(); });
    // The panel can report success before the new look has been saved, so this is waited for
    // separately.
    Await([&] { return Kept().contains("glasses002"); });
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb, 5000 - 620);
    EXPECT_EQ(MainAccountData::Instance()->userBase->zs, 200 - 12);
    Await([&] { return CanTap(panel->ThisNode().FindDeep("m_Know_button")); });
    Run(engine::Pointers::
            DoubleClickTime); // or it's taken for a second tap on what was there before
    TapIn("m_Know_button");
    Await([] { return !ShopBuyUI::Instance(); });
    EXPECT_EQ(Worn(), "fe_dr023 fe_sh004 glasses002 ");
}

TEST_F(RackTest, SomeClothesMakeAnEntrance) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(
        EnumUIController::RefreshSceneController, "RefreshSceneController");
    auto cape = Create<VantaClient::UserClothElementData>();
    cape->element_id = "cape";
    cape->model_action = "wave";
    // The cape gets its record here by hand; its model_action names the clip that the entrance
    // should play.
    VantaClient::ElementModule::Instance()->AddClothes({cape});
    OwnLook::Wear(VantaClient::ClothType::Shangyi, {"fe_top022", "cape"});
    // Clothes are put on over several frames, and the entrance is to be tried with the cape
    // already on the body.
    Await([] {
        return OwnLook::Body()
                   ->Get<VantaClient::CombineSkinMesh>()
                   ->EquipClothIdDic[VantaClient::ClothType::Shangyi] == "cape";
    });
    auto entrance = [] { RefreshSceneController::GetInstance()->PlayerReservedEntrance(); };
    CLoadComponent::GetInstance()->currentInteractionStateEnum =
        UseInteractionState::SingleAction; // somebody has taken their hand already
    entrance();
    Run(0.1);
    // While another interaction is going on the entrance must be left out, not cut into it.
    EXPECT_EQ(OwnPlayer()->curClipname, "idle");
    CLoadComponent::GetInstance()->currentInteractionStateEnum = UseInteractionState::None;
    entrance();
    Await([] { return OwnPlayer()->curClipname == "wave"; });
}

TEST_F(RackTest, OnesOwnClothesComeBack) {
    auto rack = Rack("fe_dr023,glasses002");
    // Each of these ends the fitting in its own way, and the outcome must be the same. The last
    // one destroys the rack and leaves the pointer null, so it has to stay at the end of the list.
    const std::pair<const char*, std::function<void()>> ends[] = {
        {"the button", [] { TapIn("Own"); }},
        {"another scene", [] { Watcher::Dispatch(MessageTypes::SceneQuit); }},
        {"a lost link", [] { Watcher::Dispatch("TakeRideReconnect"); }},
        {"the page's end",
         [] {
             brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
                 brask::events::GameCustomEvent::SceneShopBuyClothViewClose);
         }},
        {"an empty cart",
         [&] {
             // Taking out the last piece must close the panel by itself.
             for (const auto& goods : rack->goodsLists)
                 ShopBuyUI::Instance()->RemoveItemEvent(goods);
         }},
        {"the rack's end", [&] { DestroyNow(&std::exchange(rack, nullptr)->ThisNode()); }},
    };
    for (const auto& [name, end] : ends) {
        // The same rack is used again each time, which also shows that the end before left nothing
        // behind in it.
        TryOn(rack, "fe_dr023 glasses002 ");
        end();
        Run(0.1);
        EXPECT_FALSE(ShopBuyUI::Instance()) << name;
        EXPECT_EQ(Worn(), OwnClothes) << name;
    }
}

TEST_F(RackTest, ARackThatStandsWhileTheOthersAreAskedForIsDressedToo) {
    struct {
        // One delay is shorter than the client's half second and the other longer, so the late
        // rack is tried with an answer before the repeated question and with one after it. In the
        // first case both racks also share a hat.
        const char *delay, *first, *second;
    } cases[] = {{"0.2", "hat001,hat004", "hat004"}, {"0.7", "hat001", "glasses002"}};
    for (const auto& c : cases) { // the client asks again after half a second
        auto first = Rack(c.first);
        server.Make("room/roomDisplayrackAll", Format("delay={0}&times=1", c.delay));
        // This starts the question for the racks that stand by now. The second is placed while the
        // answer is still held back.
        Watcher::Dispatch(RefreshSceneController::Refreshscene_sceneloadok);
        auto second = Rack(c.second);
        Await(
            [&] { return first->ThisNode().Find("hat001") && second->ThisNode().Find(c.second); });
    }
}

TEST_F(RackTest, TwoThingsHappenInAFrame) {
    auto rack = Rack("fe_dr023,glasses002");
    TryOn(rack, "fe_dr023 glasses002 ");
    // There is no Run between leaving and tapping, so both fall into one frame. The later tap must
    // win, and the clothes stay on.
    ShopBuyUI::Instance()->Leave();
    rack->ClickEventHandler(true);
    Run(0.5);
    EXPECT_EQ(Worn(), "fe_dr023 fe_sh004 glasses002 ");
    ShopBuyUI::Instance()->Leave();
    Run(0.5);
    EXPECT_EQ(Worn(), OwnClothes);
    rack->ClickEventHandler(true); // tapped before anything is there
    // TapIn needs the panel, so the tap on the rack must open it at once, before its clothes
    // arrive. Leaving then must also drop what is still on its way.
    TapIn("Own");
    Run(0.5);
    EXPECT_EQ(Worn(), OwnClothes);
}

TEST_F(RackTest, WhatIsOnItsWayIsWornInTheNextRoom) {
    auto controls = PlayerController::GetInstance();
    auto player = controls->roles();
    int coins = MainAccountData::Instance()->userBase->jb;
    // The first piece is paid for while the avatar stands there, the second while there is none.
    for (const std::string piece : {"fe_dr023", "fe_top022"}) {
        auto rack = Rack(piece);
        TryOn(rack, piece + " ");
        // The answer takes 0.3 s and the scene is left at once, so after the 0.1 s below the
        // purchase is still open.
        server.Make("shop/shopGoodsBuy", "delay=0.3&times=1");
        ShopBuyUI::Instance()->SettleAccountsEventHandle();
        Watcher::Dispatch(MessageTypes::SceneQuit);
        Run(0.1);
        // Until it is paid for, the piece comes off like any other that was tried on.
        EXPECT_FALSE(Worn().contains(piece));
        if (piece == "fe_top022") // the next avatar is still being made
            controls->SetRole(nullptr);
        // The smaller balance is the sign that the purchase went through. The new balance is then
        // the mark for the next round.
        Await([&] { return MainAccountData::Instance()->userBase->jb < coins; });
        coins = MainAccountData::Instance()->userBase->jb;
        if (!controls->roles()) {
            Run(0.1);
            controls->SetRole(player);
            // What was bought without an avatar must be put on when the next one is announced.
            Watcher::Dispatch(MessageTypes::createplayer, player);
        }
        EXPECT_TRUE(Worn().contains(piece));
        Await([&] { return Kept().contains(piece); });
    }
}

TEST_F(RackTest, WhatWasJustTakenOffIsNotBought) {
    auto rack = Rack("fe_dr023,glasses002");
    TryOn(rack, "fe_dr023 glasses002 ");
    // The dress is removed and the rest paid for within one frame, so the order must not be made
    // from a cart that is out of date. The glasses cost no jb, and the balance stays at 5000.
    ShopBuyUI::Instance()->RemoveItemEvent(rack->goodsLists[0]);
    ShopBuyUI::Instance()->SettleAccountsEventHandle();
    Await([&] { return Kept().contains("glasses002"); });
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb, 5000);
    EXPECT_EQ(Worn(), "fe_btm008 fe_sh004 fe_top006 glasses002 ");
}

TEST_F(RackTest, OtherClothesTakeTheirPlace) {
    TryOn(Rack("fe_dr023,glasses002"), "fe_dr023 glasses002 ");
    // The new top pushes the dress out of the cart, while the glasses keep their place in front of
    // it.
    TryOn(Rack("fe_top022"), "glasses002 fe_top022 ");
    EXPECT_EQ(Worn(), "fe_btm008 fe_sh004 fe_top022 glasses002 ") << "with one's own shorts again";
    server.Make("room/roomDisplayrack", "delay=0.4&times=1");
    auto slow = Rack("fe_dr023,hat001");
    // Its answer is held back for 0.4 s, and another rack is tapped after 0.1 s. The later tap
    // decides.
    slow->ClickEventHandler(true);
    Run(0.1);
    TryOn(Rack("fe_btm005"), "glasses002 fe_top022 fe_btm005 ");
    // Waits until the slow rack has its clothes; before that an unchanged cart would prove
    // nothing.
    Await([&] { return !slow->userCloths.empty(); });
    EXPECT_EQ(Cart(), "glasses002 fe_top022 fe_btm005 ") << "it comes too late";
}

TEST_F(RackTest, ARefusalChangesNothing) {
    auto rack = Rack("fe_dr023");
    TryOn(rack, "fe_dr023 ");
    // Just the first purchase is refused. The second call uses the same panel and cart, which the
    // refusal must have left as they were.
    server.Make("shop/shopGoodsBuy", "refuse=7&times=1");
    AllowErrors("code:7");
    ShopBuyUI::Instance()->SettleAccountsEventHandle();
    Await([] { return bool(Node::FindInWorld("UGUI/UILayerSys/UniversalHnit")); });
    EXPECT_EQ(Cart(), "fe_dr023 ");
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb, 5000);
    ShopBuyUI::Instance()->SettleAccountsEventHandle();
    Await([&] { return Kept().contains("fe_dr023"); });
}

TEST_F(RackTest, ALookThatIsRefusedIsSavedAtTheEnd) {
    // Both racks hold the same dress, so the second can be tapped while the dress is in the cart
    // already.
    auto rack = Rack("fe_dr023"), other = Rack("fe_dr023,hat001");
    TryOn(other, "fe_dr023 hat001 ");
    ShopBuyUI::Instance()->RemoveItemEvent(other->goodsLists[1]);
    TryOn(rack, "fe_dr023 "); // on already; what this one says comes during the purchase
    // The purchase itself succeeds; it is the saving of the look that is refused once. The dress
    // is paid for but not yet kept.
    server.Make("user/mouldSave", "refuse=7&times=1");
    AllowErrors("code:7");
    ShopBuyUI::Instance()->SettleAccountsEventHandle();
    Await([] { return CanTap(ShopBuyUI::Instance()->ThisNode().FindDeep("m_Know_button")); });
    Await([] { return bool(Node::FindInWorld("UGUI/UILayerSys/UniversalHnit")); });
    EXPECT_FALSE(Kept().contains("fe_dr023"));
    TapIn("m_Know_button");
    // Closing the panel must save the look again, this time with success.
    Await([&] { return Kept().contains("fe_dr023"); });
    // The dress now belongs to the user, so the same rack puts only its hat into the cart.
    TryOn(other, "hat001 ");
}

TEST_F(RackTest, ASuitIsPaidOnce) {
    auto rack = Rack("fe_dr023,glasses002");
    TryOn(rack, "fe_dr023 glasses002 ");
    // Both pieces now carry the id of one article, in each of the rack's two lists. The price must
    // count once: 620 jb and not 1240, with the 12 zs of the glasses gone.
    rack->goodsLists[1]->goods_id = rack->goodsIdLists[1]->goods_id = "fe_dr023";
    // The ids were changed behind the panel's back, so it has to be told to add up again.
    ShopBuyUI::Instance()->RefreshSoon();
    Run(0.1);
    EXPECT_EQ(ShopBuyUI::Instance()->jbcount, 620);
    EXPECT_EQ(ShopBuyUI::Instance()->zsCount, 0);
    ShopBuyUI::Instance()->SettleAccountsEventHandle();
    Await([&] { return Kept().contains("fe_dr023") && Kept().contains("glasses002"); });
    EXPECT_EQ(MainAccountData::Instance()->userBase->jb, 5000 - 620);
}

TEST_F(RackTest, WhatTheShopSoldMeanwhileStaysOn) {
    TryOn(Rack("fe_dr023,glasses002"), "fe_dr023 glasses002 ");
    // Buys the dress past the panel, which must then drop it from the cart by itself.
    GoodsOrder::Send(GoodsOrder::Of("fe_dr023"), {});
    Await([] { return Cart() == "glasses002 "; });
    // This hat is put on without the rack, so leaving the panel must not take it off. Of the three
    // pieces just the unpaid glasses go.
    ShopProxy::ShopGoodsListByGoodsids(
        "hat004", [](const List<Shared<GoodBase>>& hat) { GoodsLook::Wear(hat); });
    Await([] { return Worn().contains("hat004"); });
    Run(0.1);
    ShopBuyUI::Instance()->Leave();
    Run(0.1);
    EXPECT_EQ(Worn(), "fe_dr023 fe_sh004 hat004 ");
    Await([&] { return Kept().contains("fe_dr023") && Kept().contains("hat004"); });
    EXPECT_FALSE(Kept().contains("glasses002"));
    TryOn(Rack("fe_dr023,hat001"), "hat001 ");
}

TEST_F(RackTest, PricesFollowVip) {
    auto rack = Rack("fe_dr023,hat001");
    TryOn(rack, "fe_dr023 hat001 ");
    EXPECT_EQ(ShopBuyUI::Instance()->jbcount, 620);
    Json order = self->Ask("payment/paymentOrder", {{"charge_id", "vip_30"}, {"charge_num", "1"}});
    // The order is made and paid on the server by the guest, so the client learns of it through
    // the message below.
    self->Ask("payment/paymentPaid", {{"cpOrderId", order["order_data"]["cpOrderId"].AsText()}});
    Watcher::Dispatch(ShopModel::PricesChanged);
    // With VIP a fifth comes off: 620 * 0.8 is 496.
    Await([] { return ShopBuyUI::Instance()->jbcount == 496; });
}

// For instance a friend gives it, while the user has it on.
TEST_F(RackTest, WhatWasGivenMeanwhileStaysOn) {
    TryOn(Rack("fe_dr023,glasses002"), "fe_dr023 glasses002 ");
    // Sent as the same user but past the client, so its panel still offers the dress until
    // AskAgain has the goods looked up anew.
    self->Ask(
        "shop/shopGoodsBuy",
        {{"goods_list", Json::Array({engine::ToJson(GoodsOrder::Of("fe_dr023")[0])}).Write()}});
    ShopProxy::AskAgain(std::vector<std::string>{"fe_dr023"});
    Await([] { return Cart() == "glasses002 "; });
    ShopBuyUI::Instance()->Leave();
    Run(0.1);
    EXPECT_EQ(Worn(), "fe_dr023 fe_sh004 ");
}

TEST_F(RackTest, SomeClothesCannotBeTriedOn) {
    for (const char* clothes : {"ma_top009", "no_such_thing", "None", ""}) {
        Rack(clothes)->ClickEventHandler(true);
        Run(0.1);
    }
    // With the loading mask gone, a missing panel means that none will come, not that it is late.
    Await([] { return !Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"); });
    EXPECT_FALSE(ShopBuyUI::Instance());
    EXPECT_EQ(Worn(), OwnClothes);
}

TEST_F(RackTest, AClipPaysForOnePiece) {
    TryOn(Rack("glasses001,fe_dr023"), "glasses001 fe_dr023 ");
    auto panel = ShopBuyUI::Instance();
    EXPECT_EQ(panel->jbcount, 620);
    TapIn("Watch");
    EXPECT_TRUE(Worn().contains("glasses001")) << "without a clip nothing changes";
    // The order matters: the provider must be in place and the piece chosen before "Watch" is
    // tapped, as the tap is what hands over the callback called next.
    auto clips = Clips::Begin();
    panel->WatchAdAcquire(panel->Cart()[0].goods);
    TapIn("Watch");
    clips->closed(true);
    Await([] { return Cart() == "fe_dr023 "; });
    panel->Leave();
    Run(0.1);
    // The clip paid for the glasses alone. The dress goes back, and the user's own top and shorts
    // return.
    EXPECT_EQ(Worn(), "fe_btm008 fe_sh004 fe_top006 glasses001 ");
    Await([&] { return Kept().contains("glasses001"); });
}

TEST_F(RackTest, AClipPaysAlsoWhoeverWasCalledAwayMeanwhile) {
    auto clips = Clips::Begin();
    TryOn(Rack("glasses001"), "glasses001 ");
    auto panel = ShopBuyUI::Instance();
    panel->WatchAdAcquire(panel->Cart()[0].goods);
    TapIn("Watch");
    // The panel is gone before the clip reports its end, so the reward must not depend on it. The
    // panel is not used from here on.
    panel->Leave();
    Run(0.1);
    clips->closed(true);
    const char* toast = "UGUI/UILayerSys/UniversalHnit";
    Await([&] { return bool(Node::FindInWorld(toast)); });
    EXPECT_EQ(TextAt(toast), "You got something");
}
