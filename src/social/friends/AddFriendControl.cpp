/*
 * Runs the page where the user looks for people to follow. AddFriendControl opens it on a message,
 * gives it an ID to show and has it ask for recommendations at once. AddFriendView ties its
 * buttons to messages or its own methods and swaps two areas: recommendations while the input is
 * empty, search results while it holds text. The Back button doesn't close the page itself but
 * sends a message, because the controller owns the chain of pages.
 */
#include "social/friends/AddFriendControl.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/device/Device.h"
#include "engine/ui/Label.h"
#include "net/http/SharedCall.h"
#include "social/CloseForRooms.h"
#include "social/friends/PeopleList.h"
#include "social/friends/PersonRow.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"

DESCRIBE(AddFriendView, brask::uikit::BaseView)
DESCRIBE(AddFriendControl, brask::uikit::BaseController)

using engine::InputField;

// -- The page ------------------------------------------------------------------------------------------------------

void AddFriendView::OnTap(const char* button, const Callback<>& tapped) {
    // The name must be that of a node in the page's prefab which carries a Button. Renaming one
    // there means changing it in OnCreate, too.
    mFrameObj->FindDeep(button)->Get<engine::Button>()->clicked.Add(tapped);
}

void AddFriendView::OnCreate() {
    BaseView::OnCreate();
    OnTap("Back", {this, [this] { SendMessage(GameCustomEvent::Close_AddFriendView); }});
    OnTap("ShareBtn", [] { Toast("暂未开放", 1.5f); });
    OnTap("ScanningBtn", [] { ::SendMessage(GameCustomEvent::QRCodeScanView); });
    OnTap("QRBtn", [] { ::SendMessage(GameCustomEvent::Open_QRCodeView); });
    OnTap("UserIDBtn", {this, &AddFriendView::userIdBtnFun});
    OnTap("Again", {this, &AddFriendView::RecommendFun});
    auto input = mFrameObj->FindDeep("ImputID")->Get<InputField>();
    input->changed.Add({this, &AddFriendView::OnType});
    input->activated.Add({this, &AddFriendView::PointerClick});
}

void AddFriendView::InitID(const std::string& userId) {
    // Kept apart from the label, whose text has words before the ID, so that a tap can copy the
    // bare ID.
    userId_ = userId;
    mFrameObj->FindDeep("UserIDText")
        ->Get<engine::Label>()
        ->SetText(Translated("MY QUIB ID: ") + userId);
}

void AddFriendView::userIdBtnFun() {
    engine::Device::SetClipboard(userId_);
    Toast(Translated("已复制QUIB ID") + "  [" + userId_ + "]", 1.5f);
}

// An ID that was copied somewhere.
void AddFriendView::PointerClick() {
    constexpr const char* Prefix = "JQV";
    auto input = mFrameObj->FindDeep("ImputID")->Get<InputField>();
    std::string copied = engine::Device::Clipboard();
    // With an empty input, a copied "JQV123" is filled in, while "hello" isn't. Text that the user
    // has typed already is left alone.
    if (input->Text().empty() && copied.starts_with(Prefix))
        input->SetText(copied);
}

void AddFriendView::OnType(const std::string& text) {
    // Exactly one of the two areas shows. With text in the input, every change searches anew.
    mFrameObj->FindDeep("Center")->SetActive(text.empty());
    auto found = mFrameObj->FindDeep("SearchCenter");
    found->SetActive(!text.empty());
    if (!text.empty())
        found->Get<PeopleList>()->Search(text);
}

// -- Who may fit ---------------------------------------------------------------------------------------------------

void AddFriendView::RecommendFun() {
    mFrameObj->FindDeep("ImputID")->Get<InputField>()->SetText(""); // it may hold an old search
    auto refused = mFrameObj->FindDeep("Refused");
    // Hides the note of an earlier failure before asking again. It comes back only if this request
    // fails, too.
    refused->SetActive(false);
    SharedCall::Ask(PROTOCOLS::userRecommendList, {{"count", 15}, {"source", 1}},
                    SharedCall::Read("user_list", Callback<List<Shared<FollowData>>>(
                                                      this, &AddFriendView::RecommendGenerate)),
                    {this, [refused](const Json&) { refused->SetActive(true); }});
}

void AddFriendView::RecommendGenerate(const List<Shared<FollowData>>& people) {
    auto all = mFrameObj->FindDeep("RecommendList");
    // The first child is the template that the cards are copied from. It must stay first and
    // survive the clearing below, or there is nothing to copy for the next answer.
    auto item = all->Child(0);
    // Goes through a copy of the children, as destroying nodes may change the list itself during
    // the loop.
    for (Node* old : std::vector(all->Children()))
        if (old != item)
            Destroy(Ref<Node>(old));
    for (const auto& person : people) {
        auto card = item->Copy(all);
        // A copy takes over the template's state, which may be hidden, so each card is switched
        // on.
        card->SetActive(true);
        card->Get<PersonRow>()->Show({.id = person->user_id,
                                      .name = person->nickname,
                                      .avatar = person->avatar,
                                      .more = "ID " + std::string(person->user_id),
                                      .follow = person->type});
    }
}

// -- When it is open -----------------------------------------------------------------------------------------------

void AddFriendControl::Init() {
    BaseController::Init();
    _inst = this;
    BindMsg(GameCustomEvent::Open_AddFriendView, {this, &AddFriendControl::Open});
    BindMsg(GameCustomEvent::Close_AddFriendView, {this, &AddFriendControl::Close});
    // Shared by both reasons to leave, rooms and a scene jump. It closes the whole chain of pages,
    // where Close leaves that to the Back button's message.
    Callback<> leave{this, [this] { pages_.CloseAll(); }};
    CloseForRooms(*this, leave);
    Watcher::On(MessageTypes::NewSend_SceneJump, leave);
}

void AddFriendControl::Open(const Any& userId) {
    pages_.Open(EnumUIView::AddFriendView);
    auto page = pages_.Last();
    // A message that carries no string makes the page show the user's own ID.
    page->InitID(userId.TryAs<std::string>().value_or(OwnId()));
    page->RecommendFun();
}

void AddFriendControl::Close() { pages_.Close(); }
