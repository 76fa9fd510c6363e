/*
 * Checks how controllers, models and proxies are made by class name, kept under a number and
 * joined by messages. Each manager of Emvc makes and initialises its own kind; controllers and
 * proxies bind listeners to message ids on the shared event bus, while a model tells its listeners
 * about single keys. The small classes here count their initialisations or write down what they
 * hear, so that a test can compare order and number. Types have to be registered before a manager
 * can make them by name.
 */
#include "tests/World.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"

using namespace brask::uikit;
using brask::events::GameCustomEvent;

namespace {

class ShopKeeper final : public BaseController {
    DESCRIBED(ShopKeeper)
    void Init() override { ++inits; }
    void OnOpen() { story += "open "; }
    // Takes whole numbers only, so the messages that are bound to it must carry an int.
    void OnData(const Any& data) { story += ToText(data.As<int>()) + " "; }
    int inits = 0;
    std::string story;
};
DESCRIBE(ShopKeeper, BaseController)

class Ledger final : public BaseModel {
    DESCRIBED(Ledger)
    void Init() override { ++inits; }
    int inits = 0;
};
DESCRIBE(Ledger, BaseModel)

class Messenger final : public BaseProxy {
    DESCRIBED(Messenger)
    void RegistProtocol() override {
        // The count is static and would otherwise carry over from an earlier proxy or test.
        heard = 0;
        BindMessage(9, Listener{this, [] { ++heard; }});
    }
    static inline int heard = 0;
};
DESCRIBE(Messenger, BaseProxy)

class MvcTest : public World {
protected:
    // RegistAndInit() gets class names as text and finds only types that are registered.
    MvcTest() { engine::RegisterTypes<ShopKeeper, Ledger, Messenger>(); }
    static UEventDispatcher& Bus() { return *Emvc::Inst()->EventBus(); }
};

} // namespace

TEST_F(MvcTest, ComponentsAreMadeByNameAndInitialised) {
    auto emvc = Emvc::Inst();
    emvc->ControllerMgr()->RegistAndInit(1, "ShopKeeper");
    EXPECT_EQ(emvc->ControllerMgr()->GetController(1).As<ShopKeeper>()->inits, 1);

    // Models initialise themselves when made, and once more when registered.
    emvc->ModelMgr()->RegistAndInit(1, "Ledger");
    EXPECT_EQ(emvc->ModelMgr()->GetModel(1).As<Ledger>()->inits, 2);
    // What a proxy binds must be heard once.
    emvc->ProxyMgr()->RegistAndInit(1, "Messenger");
    emvc->ProxyMgr()->RegistAndInit(1, "Messenger");
    // Binding alone must not call the listener; only the broadcast below does.
    EXPECT_EQ(Messenger::heard, 0);
    Bus().Broadcast(9);
    EXPECT_EQ(Messenger::heard, 1);

    // A class of the wrong kind and an unknown name both leave the number empty, so
    // GetController() gives null for them.
    emvc->ControllerMgr()->RegistAndInit(2, "Ledger"); // this class is no controller
    emvc->ControllerMgr()->RegistAndInit(3, "NoSuchClass");
    EXPECT_EQ(emvc->ControllerMgr()->GetController(2), nullptr);
    EXPECT_EQ(emvc->ControllerMgr()->GetController(3), nullptr);
    EXPECT_EQ(emvc->ModelMgr()->GetModel(4000), nullptr);
}

TEST_F(MvcTest, TheLaterControllerAndTheEarlierModelStay) {
    auto emvc = Emvc::Inst();
    auto first = Create<ShopKeeper>(), second = Create<ShopKeeper>();
    emvc->ControllerMgr()->RegistController(1, first);
    // A second controller replaces the first under the same number, while a second model is
    // ignored, so data that is already stored isn't lost.
    emvc->ControllerMgr()->RegistController(1, second);
    EXPECT_EQ(emvc->ControllerMgr()->GetController(1), second);
    auto early = Create<Ledger>(), late = Create<Ledger>();
    emvc->ModelMgr()->RegisterModel(1, early);
    emvc->ModelMgr()->RegisterModel(1, late);
    EXPECT_EQ(emvc->ModelMgr()->GetModel(1), early);
}

TEST_F(MvcTest, AMessageReachesListenersOfItsFormOnly) {
    auto keeper = Create<ShopKeeper>();
    // OnOpen takes no data and OnData takes some. A message in the other form is reported as an
    // error and not delivered, so neither adds to the story.
    keeper->BindMsg(GameCustomEvent::OPEN_SHOP_VIEW, {keeper, &ShopKeeper::OnOpen});
    keeper->BindMsg(GameCustomEvent::OPEN_HOME_VIEW, {keeper, &ShopKeeper::OnData});
    keeper->SendMessage(GameCustomEvent::OPEN_SHOP_VIEW);
    // Has to stand before the message that causes the error.
    ExpectError("OPEN_SHOP_VIEW) was sent with data");
    keeper->SendMessage(GameCustomEvent::OPEN_SHOP_VIEW, 5);
    ExpectError("OPEN_HOME_VIEW) was sent without the data");
    keeper->SendMessage(GameCustomEvent::OPEN_HOME_VIEW);
    ExpectError("OPEN_PET_VIEW) was sent with data"); // though nobody listens yet
    keeper->SendMessage(GameCustomEvent::OPEN_PET_VIEW, 5);
    keeper->SendMessage(GameCustomEvent::OPEN_PET_VIEW);
    keeper->SendMessage(GameCustomEvent::OPEN_HOME_VIEW, 6);
    EXPECT_EQ(keeper->story, "open 6 ");
    // A listener of the wrong form is refused when it is added. The one that was there stays and
    // still hears the next message, once.
    EXPECT_THROW(Bus().AddListener(GameCustomEvent::OPEN_SHOP_VIEW, {keeper, &ShopKeeper::OnData}),
                 Error);
    keeper->SendMessage(GameCustomEvent::OPEN_SHOP_VIEW);
    EXPECT_EQ(keeper->story, "open 6 open ");
}

TEST_F(MvcTest, UnbindingAnIdTakesTheListenersOfOthersToo) {
    auto one = Create<ShopKeeper>(), other = Create<ShopKeeper>();
    one->BindMsg(7, {one, &ShopKeeper::OnOpen});
    other->BindMsg(7, {other, &ShopKeeper::OnOpen});
    // Takes away only this one listener, so the message reaches the other keeper and the two
    // stories together hold a single "open ".
    one->UnBindMsg(7, Listener{one, &ShopKeeper::OnOpen});
    one->SendMessage(7);
    EXPECT_EQ(one->story + other->story, "open ");
    // Clears the whole id, and with it the listener of the other keeper. Whoever shares an id
    // loses it here.
    one->UnBindAllMsg(); // still knows that it bound the id
    EXPECT_FALSE(Bus().HasEventType(7));
}

TEST_F(MvcTest, AModelTellsEveryUpdate) {
    auto ledger = Create<Ledger>();
    auto keeper = Create<ShopKeeper>();
    ledger->UpdateData("coins", 1);
    // Binding doesn't send the value that is already stored; RefreshData() does, which gives the
    // 1.
    ledger->BindData("coins", {keeper, &ShopKeeper::OnData});
    ledger->RefreshData("coins");
    ledger->UpdateData("coins", 2);
    // The same value is told again, hence 2 twice. A key that was never stored tells nothing.
    ledger->UpdateData("coins", 2);
    ledger->RefreshData("never stored");
    ledger->UnBindData("coins", {keeper, &ShopKeeper::OnData});
    // Nobody listens any more, but the value is stored all the same.
    ledger->UpdateData("coins", 3);
    EXPECT_EQ(keeper->story, "1 2 2 ");
    EXPECT_EQ(ledger->GetData("coins").As<int>(), 3);
    // A key that was never stored gives an empty Any and no error.
    EXPECT_FALSE(ledger->GetData("diamonds"));
}
