// The settings: the language, how good the world looks, and what the server keeps of the user.
#include "account/ProfileChange.h"
#include "account/panels/UIChangeName.h"
#include "account/pickers/TimePicker.h"
#include "assets/cache/ResourceManager.h"
#include "avatar/record/ElementModule.h"
#include "config/language/MultipleLanguageManager.h"
#include "config/tables/CfgManager.h"
#include "config/tables/rows/UserRows.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Slider.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Label.h"
#include "scene/quality/QualityManager.h"
#include "social/settings/OptionUserPicView.h"
#include "social/settings/PhotoFrame.h"
#include "social/settings/SetImageCard.h"
#include "social/settings/SystemProxy.h"
#include "social/settings/SystemSetingController.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CustomUtils.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;
using MultipleLanguage::MultipleLanguageManager;
using enum ESystemSetting;

namespace {

// Drives the settings pages as a user would, through events and taps, and checks both what shows
// and what is kept. The network is scripted: a test fills answers before it acts, questions
// collects what was asked, and holds keeps replies back so that the state in between can be looked
// at. Replies go out in the order of the questions and the last one serves for further questions,
// so their order has to match the order of the calls. Expected errors are announced before the
// step that causes them. The constructor registers the page controllers, which has to come before
// the first Open.
class SettingsTest : public Api {
protected:
    SettingsTest() {
        for (auto id : {EnumUIController::UIOptionLanguageCtr, EnumUIController::UIOptionPicCtr,
                        EnumUIController::UIOptionUserCtr, EnumUIController::UIOptionUserPicCtr})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    }
    // Sends the event with an empty payload, then lets the world run a moment so that the page is
    // there when a test looks for its nodes.
    static void Open(GameCustomEvent page) {
        Emvc::Inst()->EventBus()->Broadcast(page, Any());
        Run(0.1);
    }
    // The pause after a tap lets whatever it opened appear before the next name is looked up.
    static void TapAll(std::initializer_list<const char*> nodes) {
        for (const char* node : nodes) {
            Tap(node);
            Run(0.1);
        }
    }
    // One digit for each detail, in the order of the list below. In 220202 the third digit,
    // Shadow, and the fifth, ZhenLink, are 0 and the others are 2.
    static std::string Levels() {
        std::string levels;
        for (ESystemSetting setting : {Quality, Qesolution, Shadow, ViewLink, ZhenLink, Texture})
            levels += ToText(CustomUtils::GetESetting(setting));
        return levels;
    }
};

} // namespace

TEST_F(SettingsTest, ALanguageShowsAtOnceAndIsTakenBackWhenItIsRefused) {
    // The first reply fills the list, the second accepts zh and the third refuses en.
    answers = {
        R"({"code": "0", "language_list": [{"language_name": "en", "language_desc": "English"},
                                                  {"language_name": "zh", "language_desc": "简体中文"}]})",
        R"({"code": "0"})", R"({"code": "1"})"};
    Open(GameCustomEvent::OPEN_UIOPTION_LANGUAGE_VIEW);
    Await([] { return bool(Node::FindInWorld("zh")); });
    auto mark = [](const char* row) { return At(row)->FindDeep("PickOn")->IsSwitchedOn(); };
    EXPECT_TRUE(mark("en"));

    Tap("zh");
    EXPECT_EQ(TextAt("Title"), "语言");
    EXPECT_TRUE(mark("zh") && !mark("en"));
    // The two questions are the list and the choice of zh. Waiting until nothing is busy as well
    // makes sure that the reply has been dealt with, not just that the question was sent.
    Await([&] { return questions.size() == 2 && !IsBusy(); });
    EXPECT_EQ(MainAccountData::Instance()->userBase->language, "zh");

    ExpectError("code:1");
    // With the refusal held back, the title can be seen in English first. Otherwise it might have
    // changed back before the check.
    holds = true;
    Tap("en");
    EXPECT_EQ(TextAt("Title"), "Language");
    holds = false;
    Await([] { return TextAt("Title") == "语言"; });
    EXPECT_TRUE(mark("zh") && !mark("en"));
    EXPECT_EQ(MainAccountData::Instance()->userBase->language, "zh");
}

TEST_F(SettingsTest, ARefusedLanguageLeadsBackToTheLastThatWasKept) {
    answers = {
        R"({"code": "0", "language_list": [{"language_name": "fr"}, {"language_name": "zh"}]})",
        "{}", R"({"code": "1"})"};
    // The language to fall back to is set by hand, since no choice in this test is accepted. The
    // address on the next line is that of the test server without /api, so the texts of fr are
    // asked of it too.
    MainAccountData::Instance()->userBase->language = "en";
    *MultipleLanguageManager::cdn_url = PROTOCOLS::URL->substr(0, PROTOCOLS::URL->find("/api"));
    Open(GameCustomEvent::OPEN_UIOPTION_LANGUAGE_VIEW);
    Await([] { return bool(Node::FindInWorld("zh")); });
    holds = true;
    Tap("fr"); // its texts are on their way
    // The list was the first question and the texts of fr are the second. They are still held when
    // zh is tapped, so one choice overtakes another that is unfinished.
    Await([&] { return questions.size() == 2; });
    Tap("zh");
    EXPECT_EQ(TextAt("Title"), "语言");
    ExpectError("code:1");
    holds = false;
    AwaitAnswers();
    // One step back from zh would be fr, but the server never accepted fr. The way back leads past
    // it to en.
    EXPECT_EQ(TextAt("Title"), "Language");
    EXPECT_EQ(MainAccountData::Instance()->userBase->language, "en");
}

TEST_F(SettingsTest, ALanguageThatDoesntComeIsTold) {
    // The second reply is a whole HTTP response with status 503 instead of JSON, so the request
    // for the texts itself fails.
    answers = {R"({"code": "0", "language_list": [{"language_name": "fr"}]})",
               "HTTP/1.1 503 Busy\r\nContent-Length: 0\r\n\r\n"};
    *MultipleLanguageManager::cdn_url = PROTOCOLS::URL->substr(0, PROTOCOLS::URL->find("/api"));
    Open(GameCustomEvent::OPEN_UIOPTION_LANGUAGE_VIEW);
    Await([] { return bool(Node::FindInWorld("fr")); });
    ExpectError("fr.json: ");
    Tap("fr");
    AwaitAnswers();
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "This didn't load");
}

TEST_F(SettingsTest, PresetsSetAllDetailsAndWhatWasSetByHandStays) {
    Open(GameCustomEvent::OPEN_UIOPTION_Pic_VIEW);
    TapAll({"Medium", "Save"});
    EXPECT_EQ(Levels(), "111111");
    Open(GameCustomEvent::OPEN_UIOPTION_Pic_VIEW);
    TapAll({"High", "Save"});
    EXPECT_EQ(Levels(), "221222") << "the best world has shadows";

    Open(GameCustomEvent::OPEN_UIOPTION_Pic_VIEW);
    // NoShadows turns the third digit to 0 and 30 the fifth, so 221222 becomes 220202.
    TapAll({"Fold", "NoShadows", "30", "Save"});
    EXPECT_EQ(Levels(), "220202");
    Open(GameCustomEvent::OPEN_UIOPTION_Pic_VIEW);
    // Saving an untouched page has to change nothing. A page that started from the High preset
    // instead of the single details would bring back 221222 here.
    TapAll({"Save"});
    EXPECT_EQ(Levels(), "220202");
    Open(GameCustomEvent::OPEN_UIOPTION_Pic_VIEW);
    TapAll({"Low", "Back"});
    EXPECT_EQ(Levels(), "220202") << "it wasn't saved";

    Open(GameCustomEvent::OPEN_UIOPTION_Pic_VIEW);
    TapAll({"Medium", "Fold", "30"});
    // A detail set by hand doesn't take the mark from the preset it started from.
    EXPECT_TRUE(At("Medium")->Get<engine::Toggle>()->IsOn());
    // Medium alone is 111111, and the two details set by hand make it 110101. The 2s saved earlier
    // give way to the preset.
    TapAll({"NoShadows", "Save"});
    EXPECT_EQ(Levels(), "110101") << "what can't be set by hand is as the preset has it";
}

// Rooms offer the same three levels.
TEST_F(SettingsTest, ALevelChosenInARoomIsChosenHere) {
    // The first element is spelled out as a pair because the type of the list is deduced from it;
    // the bare braces after it couldn't give one.
    for (auto [level, preset] : {std::pair(1, "Medium"), {0, "Low"}, {2, "High"}}) {
        QualityManager::Choose(level);
        Open(GameCustomEvent::OPEN_UIOPTION_Pic_VIEW);
        EXPECT_TRUE(At(preset)->Get<engine::Toggle>()->IsOn()) << preset;
        // Closing the page makes the next round open it anew, so it has to pick up the new level
        // and can't go on showing the old mark.
        SendMessage(GameCustomEvent::CLOSE_UIOPTION_Pic_VIEW);
        Run(0.1);
    }
}

TEST_F(SettingsTest, AsManyPeopleShowAsWereChosen) {
    Open(GameCustomEvent::OPEN_UIOPTION_Pic_VIEW);
    Tap("Fold");
    auto people = At("People");
    people->Get<engine::Slider>()->SetValue(0.64f);
    // The number is read from the label, not worked out from 0.64, so the test holds whatever
    // range and rounding the slider has. What counts is that the number shown is the number saved.
    const std::string chosen = people->Find("Shows")->Get<engine::Label>()->Text();
    Tap("Save");
    EXPECT_EQ(ToText(CustomUtils::GetESettingHuman()), chosen);
}

TEST_F(SettingsTest, WhatOthersSeeIsTakenBackWhenItIsRefused) {
    auto user = MainAccountData::Instance()->userBase;
    user->gender = "2";
    user->birth = "2003-05-14";
    // The first reply accepts the birthday and brings an age along. The second refuses, and as the
    // last in the list it serves all three changes that follow.
    answers = {R"({"code": "0", "user_info": {"age": "21"}})", R"({"code": "1"})"};
    Open(GameCustomEvent::OPEN_UIOPTION_User_VIEW);
    // Confirming without turning a wheel sends the birthday as it was. The age arriving shows that
    // the reply is written into the user.
    TapAll({"Birthday", "Confirm"});
    Await([&] { return user->age == "21"; });
    EXPECT_EQ(user->birth, "2003-05-14");
    for (int i = 0; i < 3; ++i)
        ExpectError("code:1");
    // From here three changes are under way at once: the gender and two birthdays. They show in
    // the user before the server has said anything.
    holds = true;
    Tap("Man");
    for (const char* date : {"2004-01-01", "2005-01-01"}) {
        Tap("Birthday");
        At("Date")->Get<TimePicker>()->SetDate(date);
        Tap("Confirm");
    }
    EXPECT_EQ(user->gender, "1");
    EXPECT_EQ(user->birth, "2005-01-01");
    // The page is closed and opened again while the replies are held, so the refusals meet a
    // different page from the one that made the changes.
    SendMessage(GameCustomEvent::CLOSE_UIOPTION_User_VIEW);
    Run(0.1);
    Open(GameCustomEvent::OPEN_UIOPTION_User_VIEW);
    holds = false;
    auto isRefusal = [](const std::string& line) { return line.contains("code:1"); };
    Await([&] { return std::ranges::count_if(log, isRefusal) == 3; });
    // Birthdays went from 2003-05-14 to 2004-01-01 to 2005-01-01. Undoing only the last step would
    // leave 2004-01-01, which was refused too, so the value has to go back to the last one the
    // server accepted.
    EXPECT_EQ(user->gender, "2");
    EXPECT_EQ(user->birth, "2003-05-14");
    // The page was opened while the gender was "1", so its toggle has to follow when the value
    // returns to "2".
    EXPECT_TRUE(At("Woman")->Get<engine::Toggle>()->IsOn());
    Run(0.1);
    // One accepted birthday and three refused changes make four. A fifth question would mean that
    // the old value was sent to the server as a change of its own.
    EXPECT_EQ(questions.size(), 4u) << "taking it back asks nobody";
}

TEST_F(SettingsTest, ANameThatIsRefusedLeavesTheSettings) {
    for (auto id : {EnumUIController::UIOptionCtr, EnumUIController::ChangeNameController})
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    MainAccountData::Instance()->userBase->nickname = "Juno";
    SendMessage(GameCustomEvent::OPEN_UIOPTION_VIEW);
    Run(0.1);
    // The label is fetched once and watched throughout, so the settings page itself has to follow
    // the name while the other page is open.
    auto name = At("You")->FindDeep("Name")->Get<engine::Label>();
    EXPECT_EQ(name->Text(), "Juno");
    answers = {R"({"code": "1"})"};
    ExpectError("code:1");
    holds = true;
    Open(GameCustomEvent::OPEN_ChangeName_VIEW);
    At("UIChangeName")->GetBelow<engine::InputField>()->SetText("Mia");
    At("UIChangeName")->GetBelow<UIChangeName>()->Sure();
    EXPECT_EQ(name->Text(), "Mia");
    holds = false;
    Await([&] { return name->Text() == "Juno"; });
}

TEST_F(SettingsTest, TheCityIsWhatOneWrites) {
    auto user = MainAccountData::Instance()->userBase;
    user->city = "Cork";
    Open(GameCustomEvent::OPEN_UIOPTION_User_VIEW);
    EXPECT_EQ(At("City")->Find("Value")->Get<engine::Label>()->Text(), "Cork");
    TapAll({"City"});
    EXPECT_EQ(At("Words")->Get<engine::InputField>()->Text(), "Cork");
    // The spaces around the word have to be gone both in the label and in what is sent.
    At("Words")->Get<engine::InputField>()->SetText(" Porto ");
    TapAll({"Sure"});
    EXPECT_EQ(At("City")->Find("Value")->Get<engine::Label>()->Text(), "Porto");
    Await([&] { return questions.size() == 1; });
    EXPECT_TRUE(questions[0].body.contains("city=Porto")) << questions[0].body;

    TapAll({"City"});
    // Cancel drops what was written, here an empty text, and the city stays as it was.
    At("Words")->Get<engine::InputField>()->SetText("");
    TapAll({"Cancel"});
    EXPECT_EQ(user->city, "Porto");
}

TEST_F(SettingsTest, WhatIsKeptIsAsTheServerWritesIt) {
    using User = ProfileChange::User;
    auto user = MainAccountData::Instance()->userBase;
    answers = {R"({"code": "0", "user_info": {"city": "Lille"}})"};
    Open(GameCustomEvent::OPEN_UIOPTION_User_VIEW);
    // The change is made past the page, in capitals, and the reply spells it differently. The open
    // page has to show the server's spelling.
    ProfileChange::Make("city", &User::city, "LILLE", {}, {});
    AwaitAnswers();
    EXPECT_EQ(At("City")->Find("Value")->Get<engine::Label>()->Text(), "Lille");
}

TEST_F(SettingsTest, NobodyIsBornOnADayThatIsNone) {
    auto user = MainAccountData::Instance()->userBase;
    user->birth = "2003-05-31";
    Open(GameCustomEvent::OPEN_UIOPTION_User_VIEW);
    for (double later : {0.0, 0.1, 1.0}) { // the wheels may still turn
        Tap("Birthday");
        Run(0.5);
        // February 2003 has 28 days, so the 31st has to become the 28th. The user's own day is the
        // 31st at first, which is how the wheels can come to stand on such a date.
        At("Date")->Get<TimePicker>()->SetDate("2003-02-31");
        Run(later);
        Tap("Confirm");
        EXPECT_EQ(user->birth, "2003-02-28") << later;
    }
}

TEST_F(SettingsTest, TheWheelOfCountriesStartsWithOnesOwn) {
    auto user = MainAccountData::Instance()->userBase;
    Open(GameCustomEvent::OPEN_UIOPTION_User_VIEW);
    for (const char* country : {"Portugal", "Chile"}) { // the wheel is there only the second time
        user->country = country;
        Tap("Place");
        Run(0.5);
        // No wheel is touched before Confirm, so the country that comes back is the one the wheel
        // started on. A wheel that kept its place from the first round would give Portugal instead
        // of Chile.
        Tap("Confirm");
        EXPECT_EQ(user->country, country);
    }
}

// A photo of three colours beside each other, twice as wide as high.
static Ref<engine::Texture> Flag() {
    engine::Image flag(600, 300);
    // x / 200 is 0, 1 or 2 and picks the colour channel, so columns 0 to 199 are full in the
    // first, 200 to 399 in the second and 400 to 599 in the third. Channel 3 is set everywhere to
    // make the photo opaque.
    for (int y = 0; y < 300; ++y)
        for (int x = 0; x < 600; ++x)
            flag.At(x, y)[x / 200] = flag.At(x, y)[3] = 255;
    return engine::MakeTexture(flag);
}

TEST_F(SettingsTest, APhotoFillsItsFrameAndIsCutAsItShows) {
    engine::BuildTemplate("UI/Option/OptionUserPicView", At("UGUI/UGUIRoot"));
    Run(0.04);
    auto frame = At("Frame")->Get<PhotoFrame>();
    // Without a photo there is nothing to cut, and the result is an empty image.
    EXPECT_TRUE(frame->Cut(100).IsEmpty());
    frame->Show(Flag());
    struct {
        float zoom;
        Vector2 way;
        int left, middle, right, side; // which colours it has at its edges and between them
    } cases[] = {
        {0, {}, 0, 1, 2, 100}, // the part from 150 to 450
        {0, {9000, 9000}, 0, 0, 1, 100},
        {0, {-9000, 0}, 1, 2, 2, 100},
        {1, {}, 1, 1, 1, 100}, // 225 to 375
        {1, {9000, 0}, 0, 0, 0, 100},
        {9, {}, 1, 1, 1, 150}, // no larger than twice, nor than it is
    };
    for (const auto& one : cases) {
        frame->SetZoom(one.zoom);
        // All cases share one frame, so the shift left by the case before has to be undone first.
        frame->Centre();
        // 9000 is far more than the photo has to give, so the frame has to stop at its edge. Moved
        // to the right, the part from 0 to 300 shows, and its middle at 150 is still the first
        // colour.
        frame->MoveBy(one.way);
        // The last case asks for 500, but at twice the size only 150 pixels of the photo are in
        // the frame, and the cut isn't blown up beyond them.
        auto cut = frame->Cut(one.side == 150 ? 500 : 100);
        EXPECT_EQ(cut.Width(), one.side);
        EXPECT_EQ(cut.Height(), one.side);
        // The samples lie a little inside the edges. At zoom 0 a cut of 100 covers 300 pixels, so
        // positions 2, 50 and 97 fall on about 156, 300 and 441 of the photo: first, second and
        // third colour.
        int at[] = {2, one.side / 2, one.side - 3}, colours[] = {one.left, one.middle, one.right};
        for (int i = 0; i < 3; ++i)
            EXPECT_EQ(cut.At(at[i], 50)[colours[i]], 255)
                << one.zoom << " " << one.way.x << " " << i;
    }
}

TEST_F(SettingsTest, PhotosEndWithTheNextOneAndWithThePage) {
    auto page = engine::BuildTemplate("UI/Option/OptionUserPicView", At("UGUI/UGUIRoot"));
    Run(0.04);
    // The pretended device hands over this picture at once, where a real one would let the user
    // choose.
    engine::Device::Pretend().pickedPicture =
        engine::Files::ContentFolder() + "/pictures/scenes/rooftop.webp";
    auto frame = At("Frame")->Get<PhotoFrame>();
    Ref<engine::Texture> before;
    for (int i = 0; i < 2; ++i) {
        const auto photo = frame->Photo();
        page->GetBelow<OptionUserPicView>()->OnPhoto();
        Await([&] { return frame->Photo() && frame->Photo() != photo; });
        Run(0.04);
        // The reference turns false once its texture has ended, although it is still held here. In
        // the first round it is empty anyway; in the second it stands for the first photo, which
        // the new one has replaced.
        EXPECT_FALSE(before);
        before = frame->Photo();
    }
    Destroy(page);
    Run(0.04);
    EXPECT_FALSE(before);
}

TEST_F(SettingsTest, APictureThatWasChosenGoesOnlyWithAYes) {
    answers = {R"({"code": "0", "upload_info": {"image": "new.png"}})"};
    const auto page = [] { return Node::FindBehaviour<OptionUserPicView>(); };
    engine::Device::Pretend().pickedPicture =
        engine::Files::ContentFolder() + "/pictures/scenes/rooftop.webp";
    for (const char* answer : {"Leave", "Save"}) {
        Open(GameCustomEvent::OPEN_UIOPTION_UserPic_VIEW);
        const auto before = At("Frame")->Get<PhotoFrame>()->Photo();
        Tap("Phone");
        Await([&] { return At("Frame")->Get<PhotoFrame>()->Photo() != before; });
        // Cleared only after the photo shows, so that what the page asked while opening isn't
        // taken for an upload.
        questions.clear();
        // Back asks first and leaves the page open. Stay returns to it with the photo still
        // unsaved, so the second Back has to ask again before Leave or Save ends it.
        for (const char* button : {"Stay", answer}) {
            Tap(page()->ThisNode().FindDeep("Back"));
            Run(0.1);
            EXPECT_TRUE(page());
            Tap(button);
            Run(0.1);
        }
        Await([&] { return !page() && !IsBusy(); });
        EXPECT_EQ(!questions.empty(), std::string_view(answer) == "Save");
    }
}

TEST_F(SettingsTest, ANewPictureIsTheUsersOnceTheServerHasIt) {
    auto account = MainAccountData::Instance();
    account->cdn_url = "http://cdn";
    account->userBase->avatar = "http://cdn/avatar/me.png";
    std::string sent = R"({"code": "0", "upload_info": {"image": "new.png"}})";
    // In order: the first upload is taken and its profile change refused, the second upload is
    // refused, and SetHead is accepted.
    answers = {sent, R"({"code": "1"})", R"({"code": "1"})", R"({"code": "0"})"};
    std::string heard;
    auto hear = [&](bool worked) { heard += worked ? "taken " : "refused "; };
    for (int i = 0; i < 2; ++i)
        ExpectError("code:1");
    SystemProxy::UpdataUserHead("bytes", hear); // the picture arrives, the profile is refused
    Await([&] { return heard == "refused "; });
    EXPECT_TRUE(questions[0].body.contains("image/png"));
    SystemProxy::UpdataUserHead("bytes", hear);
    Await([&] { return heard == "refused refused "; });
    EXPECT_EQ(account->userBase->avatar, "http://cdn/avatar/me.png");
    holds = true;
    SystemProxy::SetHead("heads/03.png", hear);
    // Unlike the gender or the birthday, the picture isn't changed ahead of the reply.
    Run(0.1);
    EXPECT_EQ(account->userBase->avatar, "http://cdn/avatar/me.png");
    holds = false;
    Await([&] { return heard == "refused refused taken "; });
    EXPECT_EQ(account->userBase->avatar, "http://cdn/avatar/heads/03.png");
    // Only the part after the avatar folder is sent, with its slashes encoded as %2F, while the
    // user keeps the full address.
    EXPECT_TRUE(questions.back().body.contains("avatar=%2Fheads%2F03.png"));
    EXPECT_FALSE(questions.back().body.contains("nickname")) << "another phone may have changed it";
}

TEST_F(SettingsTest, APictureThatWasGivenUpDoesntTakeThePlaceOfTheNext) {
    answers = {R"({"code": "0", "upload_info": {"image": "photo.png"}})", R"({"code": "0"})"};
    holds = true;
    SystemProxy::UpdataUserHead("bytes", {});
    Await([&] { return questions.size() == 1; });
    // The upload is still unanswered when another picture is chosen, and the two questions are now
    // the upload and this choice.
    SystemProxy::SetHead("heads/03.png", {});
    Await([&] { return questions.size() == 2; });
    holds = false;
    AwaitAnswers();
    // The second wait leaves room for a question that the upload's reply might give rise to. There
    // must be none, or photo.png would replace the later choice.
    AwaitAnswers();
    EXPECT_TRUE(MainAccountData::Instance()->userBase->avatar.ends_with("heads/03.png"));
    EXPECT_EQ(questions.size(), 2);
}

TEST_F(SettingsTest, OfTwoPicturesTheLastOneStaysAlsoWhenTheFirstIsSentAgain) {
    ExpectError("Transferred a partial file");
    // The first reply breaks off, so the request for 03 fails and is sent again.
    answers = {"-", R"({"code": "0"})"};
    SystemProxy::SetHead("heads/03.png", {});
    Await([&] { return questions.size() == 1; });
    SystemProxy::SetHead("heads/04.png", {});
    // The three are 03, 03 once more and then 04. The repeated one must not come after 04, or the
    // server would end up with the older picture.
    Await([&] { return questions.size() == 3; });
    AwaitAnswers();
    EXPECT_TRUE(questions.back().body.contains("04.png"));
    EXPECT_TRUE(MainAccountData::Instance()->userBase->avatar.ends_with("heads/04.png"));
}

TEST_F(SettingsTest, WhoLooksForAnotherPictureMeanwhileKeepsThePage) {
    AllowErrors("missing URL"); // nobody has the pictures here
    for (bool looks : {false, true}) {
        Open(GameCustomEvent::OPEN_UIOPTION_UserPic_VIEW);
        At("Frame")->Get<PhotoFrame>()->Show(engine::MakeTexture(engine::Image(100, 100)));
        // Both lists are set anew in each round, so the counts below start from zero again.
        answers = {R"({"code": "0", "upload_info": {"image": "photo.png"}})", R"({"code": "0"})"};
        questions.clear();
        holds = true;
        Tap("Keep");
        Await([&] { return questions.size() == 1; });
        if (looks)
            Tap("Phone");
        holds = false;
        // The second question is the profile change that follows a finished upload. It goes out in
        // both rounds; looking for another picture only keeps the page from closing.
        Await([&] { return questions.size() == 2; });
        AwaitAnswers();
        Run(0.1);
        EXPECT_EQ(bool(Node::FindInWorld("Frame")), looks);
    }
}

TEST_F(SettingsTest, OfReadyPicturesTheOneTappedLastIsTaken) {
    AllowErrors("missing URL"); // nobody has the pictures here
    for (const char* name : {"heads/03.png", "heads/04.png"}) {
        auto head = Create<CFG_Vantor_avatar_sys>();
        head->avatar_url = name;
        CfgManager::Instance().dic_vantor_avater_sys[name] = head;
    }
    Open(GameCustomEvent::OPEN_UIOPTION_UserPic_VIEW);
    holds = true;
    // The rows hang beside each other under one parent. Those that aren't active can't be tapped
    // and are passed over.
    for (Node* head : At("Ready(Clone)")->Parent()->Children())
        if (head->IsActive())
            Tap(head);
    // Both rows have been tapped, but only one question is out while replies are held. The second
    // follows once the first is answered, which leaves 04 as the last word.
    Await([&] { return questions.size() == 1; });
    holds = false;
    Await([&] { return questions.size() == 2; });
    AwaitAnswers();
    Run(0.1);
    EXPECT_TRUE(MainAccountData::Instance()->userBase->avatar.ends_with("heads/04.png"));
    EXPECT_FALSE(Node::FindInWorld("Frame"));
}

TEST_F(SettingsTest, APictureThatWasStillOnItsWayShowsWhenItsPageIsOpenedAgain) {
    auto photo = engine::MakeTexture(engine::Image(8, 8));
    // Stored under the address the new avatar will have, so the page finds the picture in the
    // cache and needs no download.
    ResourceManager::GetInstance()->AddTexture(
        MainAccountData::Instance()->cdn_url + "/avatar/photo.png", photo, DownType::Texture);
    // Nothing runs between this call and the opening of the page, so the page opens before the
    // change is answered and has to pick up the new picture later.
    SystemProxy::SetHead("photo.png", {});
    Open(GameCustomEvent::OPEN_UIOPTION_UserPic_VIEW);
    AwaitAnswers();
    EXPECT_EQ(At("Frame")->Get<PhotoFrame>()->Photo(), photo);
}

TEST_F(SettingsTest, TheBackKeyClosesOneThingAfterTheOther) {
    auto press = [] {
        engine::Pointers::Handle(
            {.kind = engine::InputEvent::Kind::KeyDown, .key = engine::Key::Back});
        Run(0.1);
        engine::Pointers::Handle(
            {.kind = engine::InputEvent::Kind::KeyUp, .key = engine::Key::Back});
        Run(0.1);
    };
    Open(GameCustomEvent::OPEN_UIOPTION_User_VIEW);
    for (const char* picker : {"Birthday", "Place"}) {
        Tap(picker);
        // An open picker covers the page, so whether Woman can be tapped tells which of the two is
        // in front.
        EXPECT_FALSE(CanTap(At("Woman")));
        press();
        EXPECT_TRUE(CanTap(At("Woman"))) << picker;
    }
    press();
    EXPECT_FALSE(Node::FindInWorld("OptionUserView"));
}

TEST_F(SettingsTest, TheServerKeepsTheProfileAndLooks) {
    auto account = MainAccountData::Instance();
    account->cdn_url = "http://cdn";
    account->userBase->avatar = "http://cdn/avatar/me.png";
    auto proxy = Create<SystemProxy>();
    answers = {
        R"({"code": "1"})",
        R"({"code": "0", "mould_list": [{"mould_id": "a", "mould_status": "0"},
                                               {"mould_id": "b", "mould_status": "1"}]})",
        R"({"code": "0", "mould_data": {"mould_wear": "{}", "element_data": [{"element_id": "9"}, null]}})",
        R"({"code": "0", "album": {"list": [{"album_url": "1.png"}, {"album_url": "2.png"}]}})"};
    ExpectError("code:1");
    std::string heard;
    auto hear = [&](const std::string& what) { heard += what + " "; };
    proxy->UpdateUserInfo([&](bool worked) { hear(worked ? "taken" : "refused"); });
    Await([&] { return !heard.empty(); });
    EXPECT_TRUE(questions[0].body.contains("avatar=%2Fme.png")) << questions[0].body;
    // The server lists a before b, but b has status 1, so the look that is worn comes first.
    SystemProxy::UserMouldList([&](const auto& looks) { hear(looks[0]->mould_id); });
    Await([&] { return heard == "refused b "; });
    // The reply has a null among its elements. It has to be passed over, and element 9 still has
    // to reach ClothDic.
    proxy->GetAppointImage("b", [&](const Text& wear) { hear(wear); });
    Await([&] { return heard == "refused b {} "; });
    EXPECT_TRUE(VantaClient::ElementModule::Instance()->ClothDic.contains("9"));
    proxy->GetAlbumList([&](const auto& pictures) { hear(engine::Join(pictures, ",")); });
    Await([&] { return heard == "refused b {} 1.png,2.png "; });
}

TEST_F(SettingsTest, ALookIsWornOnceTheServerAgrees) {
    auto id = EnumUIController::SystemSetingController;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::SystemProxy, "SystemProxy");
    for (const char* noAvatar : {"code:1", "the reply has no such"})
        AllowErrors(noAvatar);
    // Held by reference, so order() reads the controller's list as it is at the time of the call.
    const auto& cards = SystemSetingController::Instance()->gETMouldDatas;
    auto order = [&] {
        std::string all;
        for (const auto& card : cards)
            all += std::string(card->mould_id) + std::string(card->mould_status) + " ";
        return all;
    };
    answers = {R"({"code": "0", "mould_list": [{"mould_id": "a", "mould_status": "1"},
                 {"mould_id": "b", "mould_status": "0"}, {"mould_id": "c", "mould_status": "0"}]})",
               R"({"code": "1"})"};
    SendMessage(GameCustomEvent::SystemSetingView);
    Await([] { return bool(Node::FindBehaviour<SetImageCard>()); });
    auto page = Node::FindBehaviour<SetImageCard>();
    // Gives the next reply, runs the action on the page and waits for the answer. Through
    // std::invoke the action can be a member function or a lambda that takes the page.
    auto act = [&](const char* answer, auto action) {
        answers = {answer};
        std::invoke(action, *page);
        Run(0.1);
        AwaitAnswers();
    };
    // Counted from 0, so this is b in the order a, b, c.
    page->ChangeImageCard(1);
    act(R"({"code": "1"})", &SetImageCard::UseCard);
    EXPECT_EQ(order(), "a1 b0 c0 ") << "it was refused";
    act(R"({"code": "0", "mould_data": {"mould_gender": 2, "mould_wear": "{}"}})",
        &SetImageCard::UseCard);
    // The look that was put on moves to the front with status 1, and a, worn until now, gets 0.
    EXPECT_EQ(order(), "b1 a0 c0 ");
    EXPECT_FALSE(At("CurrentImageCardButton")->Get<engine::Button>()->IsInteractable());
    EXPECT_FALSE(Node::FindInWorld("DeletImage")) << "one wears it";
    // The order is now b, a, c, so the same index stands for a.
    page->ChangeImageCard(1);
    act(R"({"code": "0", "mould_data": {"mould_gender": 2, "mould_wear": "{}"}})",
        [](SetImageCard& choice) {
            choice.UseCard();
            // The page is left right after the request, before its reply. The controller's list
            // still has to be brought up to date.
            SystemSetingController::Instance()->systemSetingView->Leave();
        });
    EXPECT_EQ(order(), "a1 b0 c0 ") << "the page has forgotten it";
    answers = {R"({"code": "0", "mould_list": [{"mould_id": "d", "mould_status": "1"}]})"};
    SendMessage(GameCustomEvent::SystemSetingView);
    AwaitAnswers();
    EXPECT_EQ(order(), "d1 ") << "another phone has changed them";
    // The button goes by what the avatar wears here, which is still a, while the delete button
    // goes by the server's status, where d is worn.
    EXPECT_TRUE(At("CurrentImageCardButton")->Get<engine::Button>()->IsInteractable())
        << "here one still wears the look from before";
    EXPECT_FALSE(Node::FindInWorld("DeletImage"));
}
