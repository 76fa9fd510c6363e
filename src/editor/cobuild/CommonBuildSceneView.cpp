/*
 * Runs the page that lies over a scene being painted and switches it between two faces, the paints
 * on offer and the bill. OnCreate finds the nodes by their paths and wires the taps; OnActive
 * brings the page up with no rows and the hint showing. The tabs set allhaved through CheckHeve,
 * and the list of paints reads it back. For the bill, AddMats has to come before BuyEndScrollView,
 * which fills the grid from BugMats.
 */
#include "editor/cobuild/CommonBuildSceneView.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "editor/cobuild/CommonBuildSceneController.h"
#include "editor/cobuild/DecorTypeMatsScrollList.h"
#include "editor/cobuild/LabelDataList.h"
#include "editor/cobuild/MatGirdScrollView.h"
#include "editor/cobuild/MatInfo.h"
#include "editor/cobuild/OutlineSetData.h"
#include "editor/cobuild/SpecialSceneControl.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "hub/HomeController.h"
#include "player/PlayerController.h"
#include "util/ConstantUtils.h"

DESCRIBE(CommonBuildSceneView, AddCanvasGroupBase)

static void ShowPart(const Ref<Node>& part, bool show) {
    ConstantUtils::SetCanvasGroup(part, show, float(show), 0.2f);
}

Ref<engine::Button> CommonBuildSceneView::Listen(const char* path, const Callback<>& tapped) {
    auto button = mFrameObj->Find(path)->Get<engine::Button>();
    button->clicked.Add(tapped);
    return button;
}

void CommonBuildSceneView::OnCreate() {
    AddCanvasGroupBase::OnCreate();
    Log::Info("加载共建场景面板");
    auto model = CommonBuildSceneController::Instance->commonBuildSceneData;
    guider = mFrameObj->Find("down/guider");
    offered_ = mFrameObj->Find("down/MatResouceList");
    buyCanvas = mFrameObj->Find("down/select/gwc");
    submitCanvas = mFrameObj->Find("down/ju_BG");
    buyText = submitCanvas->Find("hj/Text")->GetBelow<engine::Label>(Inactive::Include);
    buyText1 = submitCanvas->Find("hj/Text1")->GetBelow<engine::Label>(Inactive::Include);
    Listen("up/sure", {model, &CommonBuildSceneDataModel::SaveCheck});
    Listen("down/ju_BG/jstj", {model, &CommonBuildSceneDataModel::PostPicture});
    Listen("up/return", {this, &CommonBuildSceneView::Return});
    Listen("down/select/gwc", {this, [this] {
                                   RefreshCommon(false);
                                   // Leaving the bill brings the hint back only while no paints
                                   // have come for a chosen part.
                                   guider->SetActive(OutlineSetData::Instance()->decors.empty());
                               }});
    hideText_ = Listen("down/select/hide", {this, &CommonBuildSceneView::HideLabels})
                    ->ThisNode()
                    .GetBelow<engine::Label>(Inactive::Include);
    // Each handler copies the id as it is made, so "all" keeps 0 and "haved" keeps 1 while the
    // counter runs on.
    int id = 0;
    for (const char* tab : {"all", "haved"}) {
        auto chosen = [this, id = id++](bool isOn) {
            // Being switched off is reported too; without this test the tab that is left could set
            // allhaved back to its own choice.
            if (isOn)
                CheckHeve(id);
        };
        mFrameObj->Find("down/select/change")
            ->Find(tab)
            ->Get<engine::Toggle>()
            ->changed.Add({this, chosen});
    }
    if (const auto& player = OwnPlayer())
        player->ThisNode().SetActive(false);
    SpecialSceneControl::Instance()->EnterSceneCameraSet();
    SpecialSceneControl::Instance()->LookPast(Covered());
    // Covered is a share of the page, while offsets are lengths, hence the multiplication: 0.4 of
    // a page 1000 wide keeps the marks 400 from the right.
    LabelDataList::KeepOff(Covered() * mFrameObj->Rectangle().Width(),
                           mFrameObj->Find("up")->Rectangle().Height());
}

// By the paints, at the right.
float CommonBuildSceneView::Covered() const {
    // The left edge of the paints is measured from the page's left edge; what lies beyond it is
    // covered. With a page from -500, 1000 wide, and paints from 100 on: 1 - (100 + 500) / 1000 =
    // 0.4.
    const auto& page = mFrameObj->Rectangle();
    return 1 - (mFrameObj->Find("down")->Rectangle().AreaIn(*mFrameObj).x - page.Area().x) /
                   page.Width();
}

void CommonBuildSceneView::OnActive() {
    AddCanvasGroupBase::OnActive();
    ParentHolder()->SetLastSibling();
    Group_Show();
    guider->SetActive(true);
    DecorTypeMatsScrollList::Instance()->Clear();
    RefreshCommon(false);
}

void CommonBuildSceneView::CheckHeve(int id) {
    // Has to be set before CheckHaved, which chooses the paints by it.
    allhaved = id == 0;
    DecorTypeMatsScrollList::Instance()->CheckHaved();
}

void CommonBuildSceneView::SetCanvasDown(bool ishow) {
    ConstantUtils::SetCanvasGroup(mFrameObj->Find("down"), ishow, float(ishow), 0);
}

void CommonBuildSceneView::RefreshCommon(bool isstatus) {
    showsBill_ = isstatus;
    // buyCanvas belongs to the bill although it sits beside the tabs: it is the button that leads
    // back to the paints.
    for (const auto& part : {buyCanvas, submitCanvas, mFrameObj->Find("down/selet_mats")})
        ShowPart(part, isstatus);
    for (const auto& part : {mFrameObj->Find("down/select/change"), offered_})
        ShowPart(part, !isstatus);
}

void CommonBuildSceneView::BuyEndScrollView(const std::string& text) {
    // The text must hold two numbers with a comma between them, coins first, as both are read
    // without a test.
    auto prices = engine::Split(text, ",");
    const int coins = engine::ToInt(prices[0]), diamonds = engine::ToInt(prices[1]);
    buyText->SetText(MainAccountData::MoneyNumShow(coins));
    // Coins stay visible when both are zero, so "0,0" shows a total of 0 and not an empty bill;
    // "0,2" shows diamonds alone and "30,2" shows both.
    buyText->ThisNode().Parent()->SetActive(coins > 0 || diamonds == 0);
    buyText1->SetText(MainAccountData::MoneyNumShow(diamonds));
    buyText1->ThisNode().Parent()->SetActive(diamonds > 0);
    MatGirdScrollView::Instance()->OnClick(BugMats);
    // The bill lies under "down" as well, which is hidden when the chosen part has no paints.
    SetCanvasDown(true);
    guider->SetActive(false);
    RefreshCommon(true);
}

void CommonBuildSceneView::HideLabels() {
    // Flipped first, because the text names what the next tap will do: while the marks are hidden,
    // it offers to show them.
    isCloseLavel = !isCloseLavel;
    ShowTranslated(hideText_, isCloseLavel ? "显示所有图案" : "隐藏修改过图标");
    SpecialSceneControl::Instance()->SetLabelStatus(isCloseLavel);
}

void CommonBuildSceneView::Return() {
    // Captures nothing, so it does not depend on this page whenever Ask runs it. The page is
    // closed last.
    auto leave = [] {
        SpecialSceneControl::Instance()->Close();
        HomeController::GetInstance()->BackHome();
        CommonBuildSceneController::Instance->CloseView();
    };
    SpecialSceneControl::Instance()->Ask(leave);
}
