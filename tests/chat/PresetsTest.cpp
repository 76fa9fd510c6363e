// Voices to sing with are kept by the server, under the names that the user gives them.
#include "chat/presets/PresetEffect2.h"
#include "chat/presets/PresetScollView.h"
#include "chat/presets/VoicePresetEffect.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "tests/chat/ChatTest.h"

// Follows a voice from the server's list through the sliders of the editor and back to the server
// under a name. The page shows voice_sys and voice_user in two grids; the editor sends its values
// with roomKtvVoiceSave, and the list is then asked for again. The scripted answers must therefore
// be in place before PresetSure, and Asked is emptied before a step whose request is examined.
TEST_F(ChatTest, AVoiceIsKeptUnderItsName) {
    answers["room/roomKtvVoiceList"] = R"({"code": "0", "voice_sys": [
        {"voice_id": "1", "voice_name": "Bear", "voice_data": "{\"Pitch\": -8}"},
        {"voice_id": "2", "voice_name": "Broken", "voice_data": "{"}], "voice_user": []})";
    auto page = engine::BuildTemplate("UI/CommonChat/VoicePresets", At("UGUI/UGUIRoot"));
    // Joins the labels of the chips that are switched on. Labels are looked up with
    // Inactive::Include because the grid may be on a part of the page that is hidden.
    auto names = [&](const char* grid) {
        std::string all;
        for (Node* chip : page->FindDeep(grid)->Children())
            if (chip->IsSwitchedOn())
                all += chip->GetBelow<engine::Label>(Inactive::Include)->Text() + ",";
        return all;
    };
    AwaitAnswers();
    // The data of "Broken" is a lone brace that can't be parsed, so that voice is left out and the
    // other one still appears.
    EXPECT_EQ(names("RecommendList"), "Bear,");

    auto editor = page->FindDeep("ParamCanvas_2");
    editor->SetActive(true);
    auto voice = editor->Get<VoicePresetEffect>();
    voice->EnterCheckVolume();
    // The slider has whole numbers only.
    editor->FindDeep("音调")->GetBelow<engine::Slider>()->SetValue(5.7f);
    Asked();
    voice->PresetSure(); // refused: it has no name
    AwaitAnswers();
    EXPECT_EQ(Asked(), "");

    voice->SavePredata();
    editor->FindDeep("PrestInput")->Get<engine::InputField>()->SetText("Mine");
    answers["room/roomKtvVoiceSave"] = R"({"code": "5"})";
    ExpectError("code:5");
    voice->PresetSure();
    AwaitAnswers();
    EXPECT_TRUE(editor->FindDeep("SavePresetCanvas")->IsSwitchedOn()) << "the name would be lost";
    // The request is escaped: %22%3A is a quote and a colon, so this looks for a Pitch of 6, which
    // is 5.7 on a slider of whole numbers.
    EXPECT_TRUE(Asked().contains("Pitch%22%3A6")) << "it was not set";

    answers["room/roomKtvVoiceSave"] = R"({"code": "0"})";
    // Has the same Pitch of 6 as the editor, so the list that comes after saving holds the voice
    // as it was sent.
    auto kept = Create<PresetEffect2>();
    kept->Pitch = 6;
    Json own = Json::Object(
        {{"voice_id", "9"}, {"voice_name", "Mine"}, {"voice_data", engine::ToJson(kept).Write()}});
    answers["room/roomKtvVoiceList"] =
        Format(R"({"code": "0", "voice_sys": [], "voice_user": [{0}]})", own.Write());
    voice->PresetSure();
    AwaitAnswers();
    EXPECT_FALSE(editor->FindDeep("SavePresetCanvas")->IsSwitchedOn());
    EXPECT_EQ(names("MyList"), "Mine,");
    Asked();
    voice->PresetSure();
    AwaitAnswers();
    EXPECT_TRUE(Asked().contains("voice_id=9")) << "it would be there twice";
    editor->FindDeep("SavePresetCanvas")
        ->GetBelow<engine::InputField>(Inactive::Include)
        ->SetText("Deep");
    voice->PresetSure();
    AwaitAnswers();
    EXPECT_FALSE(Asked().contains("voice_id")) << "another name, another voice";

    auto original = editor->FindDeep("Param1")->Get<engine::Toggle>();
    const auto bear = Create<PresetEffect2>();
    // The second round applies the very voice that was applied last. Param1 was switched on in
    // between, so bear is no longer current and must be put on again.
    for (const char* heard : {"another voice is heard", "also the one that was heard before"}) {
        original->SetOn(true);
        EXPECT_FALSE(voice->IsCurrent(*bear));
        voice->Apply(bear);
        EXPECT_FALSE(original->IsOn()) << heard;
    }
}

TEST_F(ChatTest, TheVoicesOfEverybodyStayAsTheyAre) {
    answers["room/roomKtvVoiceList"] = R"({"code": "0", "voice_user": [], "voice_sys": [
        {"voice_id": "1", "voice_name": "Bear", "voice_data": "{\"Pitch\": -8}"},
        {"voice_id": "2", "voice_name": "Mouse", "voice_data": "{\"Pitch\": 9}"}]})";
    auto page = engine::BuildTemplate("UI/CommonChat/VoicePresets", At("UGUI/UGUIRoot"));
    AwaitAnswers();
    auto editor = page->FindDeep("ParamCanvas_2");
    editor->SetActive(true);
    auto pitch = editor->FindDeep("音调")->GetBelow<engine::Slider>();
    auto choose = [&](const char* id) {
        page->FindDeep("RecommendList")->Find(id)->Get<engine::Toggle>()->SetOn(true);
        editor->Get<VoicePresetEffect>()->EnterCheckVolume();
    };
    choose("1");
    // The button depends on the sliders differing from the chosen voice: gone at the Bear's -8,
    // there once the pitch is 3.
    const Node& save = *editor->FindDeep("SavePredataButton");
    EXPECT_FALSE(save.IsActive());
    pitch->SetValue(3);
    EXPECT_TRUE(save.IsActive()) << "now it is another voice";
    editor->FindDeep("PrestInput")->Get<engine::InputField>()->SetText("Cub");
    answers["room/roomKtvVoiceSave"] = R"({"code": "5"})";
    ExpectError("code:5");
    Asked();
    editor->Get<VoicePresetEffect>()->PresetSure();
    AwaitAnswers();
    const std::string asked = Asked();
    EXPECT_TRUE(asked.contains("Cub") && !asked.contains("voice_id=")) << asked;
    // Going to another voice and back drops the change, so the pitch is -8 again and not 3.
    choose("2");
    choose("1");
    EXPECT_EQ(pitch->Value(), -8);
    pitch->SetValue(3);
    editor->SetActive(false);
    // Voice 1 is the chosen one already, so this tap changes no choice. It must still drop the 3
    // that was set before the editor closed.
    Tap(page->FindDeep("RecommendList")->Find("1"));
    editor->SetActive(true);
    editor->Get<VoicePresetEffect>()->EnterCheckVolume();
    EXPECT_EQ(pitch->Value(), -8);
}
