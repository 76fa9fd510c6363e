/*
 * Tries the helpers of CustomUtils in an otherwise empty world: stored settings, masked words, the
 * delayed opening of gifts, and alerts. Results come back by different ways: as return values,
 * through Watcher, over the event bus or from a dialog that the test answers itself.
 */
#include "util/CustomUtils.h"
#include "chat/heads/VoiceUISet.h"
#include "config/tables/CfgManager.h"
#include "core/world/CommonCoroutine.h"
#include "engine/files/Preferences.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "proto/records/MasterData.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;
using enum ESystemSetting;

namespace {

class CustomUtilsTest : protected OwnData, public World {};

} // namespace

TEST_F(CustomUtilsTest, SettingsStartWithTheirDefaults) {
    for (ESystemSetting setting :
         {Quality, Qesolution, Shadow, Texture, ZhenLink, ViewLink, Material})
        EXPECT_EQ(CustomUtils::GetESetting(setting), 2) << EnumName(setting);
    EXPECT_EQ(CustomUtils::GetESetting(Reprocess), 0);
    EXPECT_EQ(CustomUtils::GetESettingHuman(), 10);
    CustomUtils::SetESetting(HumanNum, 10);
    // What is stored for HumanNum is not the number that comes out: a stored 10 gives 30 here,
    // while GetESetting below still returns the 10.
    EXPECT_EQ(CustomUtils::GetESettingHuman(), 30);

    // The first question answers no and leaves its mark, so the second answers yes. The order of
    // these lines matters.
    EXPECT_FALSE(CustomUtils::HasSetting());
    EXPECT_TRUE(CustomUtils::HasSetting());
    // Without saving first, nothing would be left to read after everything is destroyed.
    engine::Preferences::Default().Save();
    engine::DestroyEverything(); // as at the next start
    EXPECT_TRUE(CustomUtils::HasSetting());
    EXPECT_EQ(CustomUtils::GetESetting(HumanNum), 10);
}

TEST_F(CustomUtilsTest, SettingsTellTheirListeners) {
    std::string heard;
    for (ESystemSetting setting :
         {Quality, Qesolution, Reprocess, Shadow, Texture, HumanNum, ZhenLink, ViewLink, Material})
        Watcher::On<int>("ESystemSetting" + EnumName(setting), [&heard, setting](int value) {
            EXPECT_EQ(CustomUtils::GetESetting(setting), value);
            heard += EnumName(setting) + ToText(value) + " ";
        });
    CustomUtils::SetInitSetting(1);
    // HumanNum and ViewLink are listened to but not heard, and Reprocess gets 0 instead of the 1.
    EXPECT_EQ(heard, "Qesolution1 Quality1 Material1 Shadow1 Texture1 ZhenLink1 Reprocess0 ");
}

TEST_F(CustomUtilsTest, ShieldedWordsAreMaskedInTheOrderOfTheTable) {
    EXPECT_EQ(CustomUtils::Sensitive_Word_Replace("a bad word"), "a bad word");
    // Each hit becomes three stars, whatever its length. "badword" first turns into "***word";
    // then "*w" matches in it and gives "*****ord". The empty word must change nothing, and "Bad"
    // stays because of its capital.
    for (const char* word : {"bad", "", "*w", "坏"}) {
        auto row = Create<CFG_Vantor_Shield_Word>();
        row->word = word;
        CfgManager::Instance().dic_vantor_shield_word.push_back(row);
    }
    EXPECT_EQ(CustomUtils::Sensitive_Word_Replace("badbad Bad badword坏人"),
              "****** Bad *****ord***人");
}

TEST_F(CustomUtilsTest, GiftsOpenTheirView) {
    brask::utils::CommonCoroutine::Init();
    std::optional<CustomUtils::GiftOpening> heard;
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::OPEN_GIFT_VIEW, [&](const Any& data) {
        heard = data.As<CustomUtils::GiftOpening>();
    });
    auto master = Create<MasterData>();
    CustomUtils::SendGift(master, 1);
    // The event comes about a second after the call: not yet at 0.9, but by 1.1.
    Run(0.9);
    EXPECT_FALSE(heard);
    Run(0.2);
    ASSERT_TRUE(heard);
    EXPECT_EQ(heard->whom, master);
    EXPECT_EQ(heard->type, ESendGiftType::OnlyGift);
    EXPECT_EQ(heard->viewName, "GiftView");
}

TEST_F(CustomUtilsTest, AlertsRunTheChosenAction) {
    auto ui = Create<Node>("UGUI");
    ui->Add<engine::Canvas>();
    auto popUps = Create<Node>("UILayerPop", ui);
    popUps->AddRectangle();
    auto buttons = Create<Node>("UGUIRoot", ui);
    buttons->AddRectangle();
    int yes = 0, no = 0;
    // Finds the dialog below UILayerPop and calls the given method on it, as its button would.
    auto answer = [&](void (HintBillboard::*answer)()) {
        auto dialog = popUps->GetBelow<HintBillboard>();
        ((*dialog).*answer)();
    };
    CustomUtils::Alert("退出游戏", "是否退出游戏", [&] { ++yes; }, [&] { ++no; }, "Sure", "Cancel");
    answer(&HintBillboard::OnSure);
    EXPECT_EQ(yes, 1);
    EXPECT_EQ(no, 0);
    // Only an action for yes is given, so cancelling has nothing to run and the count stays at 1.
    CustomUtils::AlertWithoutMul("退出游戏", "是否退出游戏", [&] { ++yes; });
    answer(&HintBillboard::OnCancel);
    EXPECT_EQ(yes, 1);

    // The test has built no such node, so the call itself has to put it below UGUIRoot. It is
    // there but transparent.
    VoiceUISet::HintNameText(false);
    EXPECT_EQ(buttons->Find("Vocies")->Get<engine::CanvasGroup>()->Alpha(), 0);
}
