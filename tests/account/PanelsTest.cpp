// The panels about the user: name, interests, rules and dates.
#include "account/LoginInData.h"
#include "account/panels/HtmlPage.h"
#include "account/panels/RandomName.h"
#include "account/panels/UIChangeName.h"
#include "account/phone/LoginInView.h"
#include "account/phone/VcodeCheck.h"
#include "account/pickers/DateController.h"
#include "account/pickers/TimePicker.h"
#include "config/tables/CfgManager.h"
#include "core/util/DateTime.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/templates/Template.h"
#include "engine/ui/Rectangle.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;
using engine::InputField;

namespace {

// Drives the panels and pickers about the user like a finger would, and reads the results from
// their nodes, from the account and from the requests that reach the test server. Control
// registers the controller of a panel, which has to happen before Open broadcasts its event. What
// a panel sends is found in questions, while answers holds the replies in their order and holds
// keeps a reply back.
class PanelsTest : public Api {
protected:
    static void Control(EnumUIController id) {
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    }
    static void Open(GameCustomEvent id, const Any& data) {
        Emvc::Inst()->EventBus()->Broadcast(id, data);
        Run(0.1);
    }
    // The fields of the last request that aren't those of all.
    std::string Asked() {
        // Needs at least one request. From "token=secret&nickname=Lin7&device_id=..." it cuts the
        // tail at "&device_id" and then the 13 characters in front, which leaves "nickname=Lin7".
        std::string form = questions.back().body;
        return form.substr(0, form.find("&device_id")).substr(std::string("token=secret&").size());
    }
};

} // namespace

TEST_F(PanelsTest, NamesKeepWhatFits) {
    // Twelve is the limit, and a Chinese character counts as two: "friend" and three of them make
    // 6 + 3 * 2 = 12, so the fourth is cut. What is dropped still uses up room: twelve spaces
    // leave none for "abc", and the two accented letters leave room for nine of the ten that
    // follow.
    struct {
        const char *typed, *kept;
    } cases[] = {{"Tom Smith", "TomSmith"},
                 {"ABCDEFGHIJKLM", "ABCDEFGHIJKL"},
                 {"春夏秋冬东南西", "春夏秋冬东南"},
                 {"friend春夏秋冬", "friend春夏秋"},
                 {"一二", "二"}, // names may not have the first character
                 {"            abc", ""},
                 {"é\u00FFabcdefghij", "abcdefghi"},
                 {"a😀b", "ab"}};
    for (const auto& c : cases)
        EXPECT_EQ(UIChangeName::Filter(c.typed), c.kept) << c.typed;
    // The names are random, hence a hundred draws. Apart from its spaces, a proposal must pass the
    // filter whole, or a word would lose its end.
    for (int i = 0; i < 100; ++i) { // whole words
        const std::string proposed = RandomName::GetRandomName();
        EXPECT_EQ(UIChangeName::Filter(proposed), engine::Replace(proposed, " ", ""));
    }
}

TEST_F(PanelsTest, UsersChangeTheirName) {
    Control(EnumUIController::ChangeNameController);
    MainAccountData::Instance()->userBase->nickname = "New friend!";
    std::optional<bool> isNamed;
    Open(GameCustomEvent::OPEN_ChangeName_VIEW,
         Callback<bool>([&](bool named) { isNamed = named; }));
    auto field = At("inputField")->Get<InputField>();
    EXPECT_EQ(field->Text(), "New friend!") << "shown as it is";
    field->SetText("");
    Tap("sure");
    // Asks whether the optional holds a value at all: the callback must not have run, not even
    // with false.
    EXPECT_FALSE(isNamed) << "an empty name is none";
    Tap("RandomBtn");
    EXPECT_GT(field->Text().size(), 5u);
    field->SetText("Lin 7");
    Tap("sure");
    // The callback ran and said true. The space in "Lin 7" is dropped before the name is stored
    // and sent.
    EXPECT_EQ(isNamed, true);
    EXPECT_FALSE(Node::FindInWorld("UIChangeName"));
    EXPECT_EQ(MainAccountData::Instance()->userBase->nickname, "Lin7");
    Await([&] { return !questions.empty(); });
    EXPECT_EQ(Asked(), "nickname=Lin7");

    Run(0.3);
    answers = {R"({"code": "1"})"};
    ExpectError("code:1");
    Open(GameCustomEvent::OPEN_ChangeName_VIEW, Any());
    At("inputField")->Get<InputField>()->SetText("Mia");
    // With the reply kept back, the new name can be seen in place before the server has spoken.
    // Once the reply is let go, its code 1 brings "Lin7" back.
    holds = true;
    Tap("sure");
    EXPECT_EQ(MainAccountData::Instance()->userBase->nickname, "Mia");
    holds = false;
    Await([] { return MainAccountData::Instance()->userBase->nickname == "Lin7"; });
    // The first opening after the refusal offers the refused name again. After a cancel, the next
    // one shows the name that is in force.
    for (const char* shown : {"Mia", "Lin7"}) { // a refused name needn't be typed again
        Open(GameCustomEvent::OPEN_ChangeName_VIEW, Any());
        EXPECT_EQ(At("inputField")->Get<InputField>()->Text(), shown);
        Tap("cancel");
    }
}

TEST_F(PanelsTest, InterestsAreSentAndAFailureKeepsThem) {
    Control(EnumUIController::UIInterestController);
    for (const char* id : {"3", "5", "7"}) {
        auto tag = Create<CFG_Vantor_Tag>();
        tag->tag_id = id;
        tag->tag_name = "Tag " + std::string(id);
        tag->tag_status = id == std::string("5") ? "1" : "0"; // withdrawn
        CfgManager::Instance().dic_vantor_tag[id] = tag;
    }
    // The first Confirm fails and the second succeeds.
    answers = {R"({"code": "1"})", R"({"code": "0"})"};
    ExpectError("Http request complete error");
    std::string chosen;
    Open(GameCustomEvent::OPEN_INTEREST_VIEW,
         Callback<std::string>([&](const std::string& ids) { chosen = ids; }));
    EXPECT_FALSE(Node::FindInWorld("5"));
    Tap("3");
    Tap("7");
    Tap("Confirm");
    // Waits for the failure to be handled, too. The next Confirm is tapped without choosing anew,
    // so the panel must still be open with 3 and 7 chosen.
    Await([&] { return questions.size() == 1 && !IsBusy(); });
    Tap("Confirm");
    Await([&] { return !chosen.empty(); });
    EXPECT_EQ(chosen, "3,7");
    // The comma between the ids is written as %2C in a form.
    EXPECT_EQ(Asked(), "interest=3%2C7");
    EXPECT_FALSE(Node::FindInWorld("UIInterest"));

    // The panel opens with 3 and 7 chosen from before, so a tap on 7 takes it away and 3 is left.
    // The callback is empty here, and the choice must be sent all the same.
    Open(GameCustomEvent::OPEN_INTEREST_VIEW, Callback<std::string>());
    Tap("7");
    Tap("Confirm");
    Await([&] { return questions.size() == 3; });
    EXPECT_EQ(Asked(), "interest=3") << "the others are lost";
}

TEST_F(PanelsTest, RulesAreReadAndAnswered) {
    Control(EnumUIController::PrivacyPolicyController);
    std::optional<bool> agrees;
    Open(GameCustomEvent::OPEN_PRICACYPOLICY_VIEW,
         Callback<bool>([&](bool answer) { agrees = answer; }));
    Await([] { return !IsBusy(); });
    EXPECT_TRUE(TextAt("Page").starts_with("<size=1.5em><b>Privacy Policy"));
    Tap("Cancel");
    EXPECT_EQ(agrees, false);
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_TERMSOFSERVICE_VIEW_NOSELECT);
    // The close comes right after the opening, with no frame in between. Neither the page nor the
    // sign of being busy may turn up afterwards.
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::CLOSE_TERMSOFSERVICE_VIEW); // too early
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("UIPrivacyPolicy"));
    EXPECT_FALSE(IsBusy());

    // The title is left out, a heading becomes larger bold text, and runs of spaces and line
    // breaks shrink to one space. Bold tags stay, &amp; becomes a plain sign, and list entries get
    // a bullet and a line each.
    EXPECT_EQ(HtmlPage::ToRichText("<html><title>x</title><body><h2>Be  good</h2>\n<p>To <b>all</b>"
                                   "\n of us &amp; you.</p><ul>\n<li>One</li><li>Two</li></ul>"),
              "<size=1.2em><b>Be good</b></size>\nTo <b>all</b> of us & you.\n\n• One\n• Two");
}

TEST_F(PanelsTest, KnowsMobileNumbers) {
    for (const char* good : {"13000000000", "15912345678", "14312345678", "17612345678"})
        EXPECT_TRUE(LoginInView::ValidatePhone(good)) << good;
    // Ten and twelve digits fail, as does a leading space. The third digit counts as well: 143 and
    // 176 pass above, while 145 and 172 don't.
    for (const char* bad : {"", "1380000000", "138000000000", "12000000000", "14500000000",
                            "16000000000", "17200000000", "19900000000", " 13000000000"})
        EXPECT_FALSE(LoginInView::ValidatePhone(bad)) << bad;
}

TEST_F(PanelsTest, ACodeGoesOnFromFieldToField) {
    auto row = Create<Node>("Row", At("UGUI/UGUIRoot"));
    // The fields are in the row before VcodeCheck is added to it.
    for (const char* name : {"1", "2", "3"})
        engine::BuildTemplate("components/input", Create<Node>(name, row))
            ->Parent()
            ->Add<VcodeInput>();
    auto check = row->Add<VcodeCheck>();
    int type = 0;
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::StartLogin,
                                          brask::uikit::DataListener([&](const Any& data) {
                                              type = data.As<Shared<LoginInData>>()->loginType;
                                          }));
    // Nobody taps a field: after these two frames the first one must take what is typed, and each
    // digit has to lead on to the next field.
    Run(0.04);
    for (const char* digit : {"4", "7"})
        ASSERT_TRUE(engine::Touch::Type(digit));
    // Still 0, as two of three digits must not start a login. The third one does, without any
    // button.
    EXPECT_EQ(type, 0);
    ASSERT_TRUE(engine::Touch::Type("1"));
    EXPECT_EQ(type, LoginInData::PhoneAndCode);
    EXPECT_EQ(check->GetCode(), "471");
}

TEST_F(PanelsTest, DatesComeFromWheels) {
    auto node = engine::BuildTemplate("UI/Common/TimePicker", At("UGUI/UGUIRoot"));
    auto picker = node->Get<TimePicker>();
    std::string date;
    picker->SetAction([&](const std::string& chosen) { date = chosen; });
    // The date has to be kept until the wheels are built, and they must then turn to it.
    picker->SetDate("2001-03-09"); // before the wheels are there
    Run(1);
    EXPECT_EQ(picker->GetDateStr(), "2001-03-09");
    // Month and day are taken over, while the year stays at 2001.
    picker->SetDate("1066-12-25"); // no such year here
    EXPECT_EQ(picker->GetDateStr(), "2001-12-25");
    // Text that isn't exactly three numbers changes nothing, so Confirm still gives the date from
    // before.
    for (const char* nonsense : {"soon", "2005-x-07", "2005-04", "2005-04-07-1"})
        picker->SetDate(nonsense);
    Tap("Confirm");
    EXPECT_EQ(date, "2001-12-25");
    // A day that the month doesn't have becomes its last one: the 31st of February is the 28th in
    // 2003, and the 30th is the 29th in 2004, a leap year.
    for (auto [chosen, there] : {std::pair("2003-02-31", "2003-02-28"),
                                 {"2004-02-30", "2004-02-29"},
                                 {"2004-04-31", "2004-04-30"},
                                 {"1948-05-03", "1948-05-03"}}) {
        picker->SetDate(chosen);
        Run(0.1);
        EXPECT_EQ(picker->GetDateStr(), there);
    }
    // Born twenty years before yesterday is 20, and before the day after tomorrow still 19. The
    // days are added before the year is read: on 31 December, two days later is already the next
    // year, and the twenty years must be counted from that one.
    for (auto [since, age] :
         {std::pair(std::chrono::days(-1), "20"), {std::chrono::days(2), "19"}}) {
        picker->SetDate(ToText(engine::ToInt(FormatDate(LocalNow() + since, "yyyy")) - 20) +
                        FormatDate(LocalNow() + since, "-MM-dd"));
        Run(0.1);
        EXPECT_EQ(picker->GetAgeVal(), age) << picker->GetDateStr();
    }
    auto account = MainAccountData::Instance();
    // The server's clock is thirty days ahead, so the birthday that is two days off on the phone
    // has passed, and the same date gives 20.
    account->servertime = int(UnixSeconds(LocalNow() + std::chrono::days(30)));
    account->curtime = Clock::SinceStart();
    EXPECT_EQ(picker->GetAgeVal(), "20") << "the phone's clock is late";
    // Puts the server's time out of use again for the checks that follow.
    account->servertime = 0;

    EXPECT_TRUE(engine::Touch::Drag(At("Year"), Vector2{0, -300})); // to later years
    Run(1);
    // Dates are written year first and with leading zeros, so comparing them as text puts them in
    // the order of time.
    EXPECT_GT(picker->GetDateStr(), "2002");
    picker->SetDate("2001-12-31");
    // A hundred years on from 2001 would lie far ahead. The wheel must stop at its end, and even
    // 31 December of that year has to be before today.
    At("Year")->Get<DateController>()->MoveToNext(100);
    EXPECT_LT(picker->GetDateStr(), FormatDate(LocalNow(), "yyyy-MM-dd"));
}

TEST_F(PanelsTest, AWheelStaysUnderTheFingerThatTurnsItAgain) {
    auto wheel = engine::BuildTemplate("UI/Common/Wheel", At("UGUI/UGUIRoot"));
    Run(1);
    EXPECT_TRUE(engine::Touch::Drag(wheel, Vector2{0, -100}, 2)); // the wheel turns on for a moment
    Run(0.06);
    auto middle = engine::Canvas::ToPixel(*wheel, wheel->Rectangle().Area().Centre());
    engine::Touch::Down(middle);
    // Nineteen moves of ten pixels, with a frame after each, so the wheel follows a finger that
    // went down while it was still turning.
    for (int i = 1; i < 20; ++i, Run(0.02))
        engine::Touch::Move(middle + Vector2{0, -10.0f * float(i)});
    auto scroll = wheel->Get<engine::ScrollView>();
    float there = scroll->Position().y;
    // The finger rests but is still down. In this half second the wheel may neither roll on nor
    // slide to an entry.
    Run(0.5);
    EXPECT_NEAR(scroll->Position().y, there, 0.001f);
    engine::Touch::Up();
}

TEST_F(PanelsTest, ATappedEntryOfAWheelIsChosen) {
    auto node = engine::BuildTemplate("UI/Common/Wheel", At("UGUI/UGUIRoot"));
    Run(1);
    auto wheel = node->Get<DateController>();
    const int before = engine::ToInt(wheel->GetVal());
    // Counted from the year at the start, though each tap begins where the last one ended: two
    // entries up gives +2, one down from there +1, and a tap on the middle leaves it at +1.
    for (auto [above, expected] : {std::pair(2, before + 2), {-1, before + 1}, {0, before + 1}}) {
        const Vector2 middle = node->Rectangle().Area().Centre();
        const float height = 96;
        engine::Touch::Down(
            engine::Canvas::ToPixel(*node, middle + Vector2{0, height * float(above)}));
        Run(0.05);
        engine::Touch::Up();
        Run(1);
        EXPECT_EQ(engine::ToInt(wheel->GetVal()), expected)
            << above; // years, the newest at the top
    }
}

// Everybody flicks a long wheel more than once, and before it has come to rest.
TEST_F(PanelsTest, AWheelRestsOnWhatIsInItsMiddle) {
    auto node = engine::BuildTemplate("UI/Common/Wheel", At("UGUI/UGUIRoot"));
    Run(1);
    auto scroll = node->Get<engine::ScrollView>();
    auto wheel = node->Get<DateController>();
    const int before = engine::ToInt(wheel->GetVal());
    int after = 0;
    for (int flicks : {1, 2}) {
        // Back to the same start, so one flick and two can be compared.
        wheel->MoveToPage(DateController::PositionOf(before));
        Run(1);
        for (int i = 0; i < flicks; ++i) {
            EXPECT_TRUE(engine::Touch::Drag(node, Vector2{0, -300}, 2));
            Run(0.06);
        }
        Run(0.3);
        const float there = scroll->Position().y;
        Run(1);
        // After 0.3 seconds the wheel must have come to rest for good: a later slide back to an
        // entry would show as a difference here.
        EXPECT_NEAR(scroll->Position().y, there, 0.01f) << "it goes back";
        const int moved = engine::ToInt(wheel->GetVal()) - before;
        // One flick has to move it at all, as after begins at 0, and two have to get further than
        // one.
        EXPECT_GT(moved, after);
        after = moved;
    }
}

// The other thumb may be at the button by then.
TEST_F(PanelsTest, WhatAWheelShowsIsChosenWhileAFingerTurnsIt) {
    auto picker = engine::BuildTemplate("UI/Common/TimePicker", At("UGUI/UGUIRoot"));
    picker->Get<TimePicker>()->SetDate("2001-03-09");
    Run(1);
    auto year = At("Year");
    auto middle = engine::Canvas::ToPixel(*year, year->Rectangle().Area().Centre());
    engine::Touch::Down(middle);
    for (int i = 1; i < 20; ++i, Run(0.02))
        engine::Touch::Move(middle + Vector2{0, -10.0f * float(i)});
    // Read before the finger is lifted, so the date must follow what the wheel shows now and not
    // wait for it to rest.
    EXPECT_GT(picker->Get<TimePicker>()->GetDateStr(), "2002");
    engine::Touch::Up();
}

TEST_F(PanelsTest, WheelsStartOnLikelyValues) {
    struct {
        ItemType type;
        const char *start, *afterOne;
    } cases[] = {{ItemType::_age, "20", "21"},
                 {ItemType::_month, "7", "8"},
                 {ItemType::reportRes, "Violating Dynamic Content", "Offending Avatars"}};
    for (const auto& c : cases) {
        auto node = engine::BuildTemplate("UI/Common/Wheel", At("UGUI/UGUIRoot"));
        auto wheel = node->Get<DateController>();
        // Set before the wheel's first frame, so it starts with the entries of this type. Without
        // the type, the checks below would be about another list, hence the ASSERT.
        ASSERT_TRUE(engine::SetField(*wheel, "mItemtype", c.type));
        Run(0.1);
        EXPECT_EQ(wheel->GetVal(), c.start);
        wheel->MoveToNext(1);
        EXPECT_EQ(wheel->GetVal(), c.afterOne);
        // Steps and pages far beyond both ends must stop at the ends. The last moves go forward,
        // so the wheel is left on its last entry, such as 100 for ages or 12 for months.
        wheel->MoveToBefore(100);
        wheel->MoveToPage(-1);
        wheel->MoveToNext(1000);
        wheel->MoveToPage(1000);
        EXPECT_TRUE(wheel->GetVal() == "100" || wheel->GetVal() == "12" ||
                    wheel->GetVal() == "Nickname For Violations");
        // Gone before the next case builds its own wheel.
        DestroyNow(node);
    }
}
