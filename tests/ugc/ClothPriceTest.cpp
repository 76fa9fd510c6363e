// Painting more than the day's free pieces costs something, and nobody pays without a yes.
#include "engine/web/WebRequest.h"
#include "scene/document/ElementData.h"
#include "tests/net/Api.h"
#include "ugc/cloth/UICreateClothController.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumgGameProxy.h"

using brask::uikit::Emvc;

class ClothPriceTest : public Api {
protected:
    ClothPriceTest() {
        Emvc::Inst()->ModelMgr()->RegisterModel(EnumGameModel::UICreateClothDataModel,
                                                Create<UICreateClothDataModel>());
        Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::UICreateClothProxy,
                                                "UICreateClothProxy");
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::UICreateClothController,
                                                     "UICreateClothController");
    }
    // How often it was begun at the server.
    long Choose(const std::string& bag, const char* answer = "") {
        questions.clear();
        auto cloth = Create<ElementData>();
        cloth->element_id = "tee";
        cloth->bag_id = bag;
        UICreateClothDataModel::Get()->UpdateData(UICreateClothDataModel::Cloth, cloth);
        Settle();
        if (*answer)
            Tap(Format("UGUI/UILayerPop/hintbillboard/GB/{0}", answer));
        Settle();
        return std::ranges::count_if(
            questions, [](const auto& asked) { return asked.path.ends_with("elementUgcEnter"); });
    }

private:
    static void Settle() {
        Await([] { return !engine::WebRequest::IsAnyUnderWay() && !IsBusy(); });
        Run(0.5);
    }
};

TEST_F(ClothPriceTest, OnlyWithAYes) {
    const std::string refusal = R"({"code": "1"})"; // of what follows
    AllowErrors("code:1");
    auto times = [](const std::string& now) {
        return R"({"code": "0", "ugc_times_max": 5, "need_jb": 20, "ugc_times_now": )" + now + "}";
    };
    answers = {times("4"), refusal};
    EXPECT_EQ(Choose(""), 1) << "a free one";
    answers = {times("5"), refusal};
    EXPECT_EQ(Choose("", "Cancel"), 0);
    EXPECT_EQ(Choose("", "Sure"), 1);
    answers = {refusal};
    EXPECT_EQ(Choose("12"), 1) << "it was begun, and paid for, before";
}
