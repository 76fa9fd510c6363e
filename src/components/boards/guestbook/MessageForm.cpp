/*
 * Runs one page for the board in buildobject, either to write a message or to read them all. Open
 * sets the board, its camera and the panel; Load fills the list through Show. Deleting a message
 * or putting it first goes through Manage, after which ShowChanged loads the list again. Answers
 * can arrive after the page has closed, so callbacks test a Ref to it, or pass through asked_,
 * which lets only the latest reading count.
 */
#include "components/boards/guestbook/MessageForm.h"

#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ListView.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "home/placed/MessagePanObject.h"
#include "net/http/Pages.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/SayWhy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/Draft.h"

DESCRIBE(MessageForm, MoxForm,
         FIELDS(messagepan, inputpan, Quiet, Failed, messageinput, editorbtn, rectmain),
         METHODS(Write, Load, Send, ClearInput, OnClickClose))

// -- Its life --------------------------------------------------------------------------------------------------------

void MessageForm::OnAwake() { *instance_ = this; }

void MessageForm::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    SetScreenLandscapeLeft();
    autorientation = true;
    // Both panels stay hidden until Open chooses one.
    messagepan->SetActive(false);
    inputpan->SetActive(false);
}
void MessageForm::CloseForm() {
    // Another page may have put itself here since; its entry has to stay.
    if (*instance_ == this)
        *instance_ = nullptr;
    if (buildobject)
        buildobject->ShowCamera(false);
    buildobject = nullptr;
    // Answers to an earlier Load are no longer wanted, since their board is gone.
    asked_.Next();
    MoxForm::CloseForm();
}
void MessageForm::OnClickClose() { SendMessage(GameCustomEvent::CLOSE_MESSAGE_VIEW); }
void MessageForm::OnUpdate() {
    // This also holds before Open has set a board, so AddMessage or CheckMessage has to be called
    // before the first update, or the page closes itself.
    if (!buildobject) // the room was left
        OnClickClose();
}

void MessageForm::Open(const Ref<MessagePanObject>& board, bool writes) {
    if (buildobject && buildobject != board) // two boards were tapped at once
        buildobject->ShowCamera(false);
    buildobject = board;
    board->ShowCamera(true);
    inputpan->SetActive(writes);
    messagepan->SetActive(!writes);
}
void MessageForm::AddMessage(const Ref<MessagePanObject>& board) {
    Open(board, true);
    // The scene is part of the draft's name, so each room has a draft of its own.
    Draft::Show(messageinput, "guestbook " + board->SceneId());
    messageinput->Activate();
}
void MessageForm::CheckMessage(const Ref<MessagePanObject>& board) {
    Open(board, false);
    Show(Json::Array()); // hides the messages of the last board
    // Show has just turned this on for the empty list; nobody knows yet whether the board is empty
    // until Load is answered.
    Quiet->SetActive(false);
    Load();
}

// -- Writing ---------------------------------------------------------------------------------------------------------

int MessageForm::CalculatePlaces(const std::string& text) {
    int sum = 0;
    // Counts characters, not bytes: "你好ab" weighs 2 + 2 + 1 + 1 = 6. Characters outside both
    // ranges, such as a full-width comma, weigh 0.
    for (char32_t c : engine::ToUtf32(text))
        sum += c >= 0x4E00 && c <= 0x9FA5 ? 2 : c < 256 ? 1 : 0;
    return sum;
}
bool MessageForm::IsCompliance(const std::string& text) {
    // 50 Chinese characters just pass, 51 weigh 102 and do not.
    return !text.empty() && CalculatePlaces(text) <= 100;
}

void MessageForm::ClearInput() {
    messageinput->SetText("");
    messageinput->Activate();
}
void MessageForm::Send() { SaveDecorationMessage(messageinput->Text()); }

static void RefreshBoards() {
    // Boards that are hidden at the moment are refreshed as well, so that they are up to date when
    // they appear.
    for (const auto& board : Node::FindBehaviours<MessagePanObject>(Inactive::Include))
        board->RefreshMessage();
}

// Loads the messages anew into the page that is open now, perhaps another one than before.
void MessageForm::ShowChanged() {
    // Load refreshes the boards itself once its answer is there; without an open page that has to
    // happen here. It is static because the page that asked may be gone.
    if (auto page = Instance(); page && page->buildobject)
        page->Load();
    else
        RefreshBoards();
}

static Pages::List ListOf(const std::string& scene) {
    return {PROTOCOLS::sceneMessageList, {{"scene_id", scene}, {"page", 1}}, "message_list.list"};
}

void MessageForm::SaveDecorationMessage(const std::string& text) {
    if (!IsCompliance(text))
        return PromptController::Instance()->OpenPhotoGraph(text.empty() ? "不能输入空白信息"
                                                                         : "输入字符过长");
    // A second tap before the answer would send the same message twice. Both answers release the
    // button again.
    if (editorbtn->IsBusy())
        return;
    editorbtn->SetBusy(true);
    // The page may be closed before the answer.
    auto sent = [page = Ref(this), about = Draft::About(messageinput), text](const Json&) {
        // Uses copies of the draft's name and the text, so it works without the page, too.
        Draft::Forget(about, text);
        if (!page) {
            ShowChanged();
            return Toast("留言成功了");
        }
        page->editorbtn->SetBusy(false);
        PromptController::Instance()->OpenPhotoGraph("留言成功了");
        page->OnClickClose();
    };
    auto failed = [page = Ref(this)](const Json& reply) {
        if (page)
            page->editorbtn->SetBusy(false); // the text stays, for another try
        SayWhy(reply, "留言失败，请再试一次");
    };
    SharedCall::Ask(PROTOCOLS::sceneMessageLeave,
                    {{"scene_id", buildobject->SceneId()}, {"message_content", text}},
                    Callback<Json>(sent), failed);
}

// -- Reading ---------------------------------------------------------------------------------------------------------

void MessageForm::Load() {
    Failed->SetActive(false);
    // If two readings overlap, the answer to the older one is dropped and cannot replace the newer
    // list.
    asked_.Next();
    auto show = [this](const Json& messages) {
        Show(messages);
        RefreshBoards(); // the board beside the list shows them, too
        // Set by Manage when a request was refused without a reason. If the message is still in
        // the new list, the user is told; if it is gone, nothing is said. Taking the id out keeps
        // a later reading from telling it again.
        const std::string refused = std::exchange(refused_, "");
        for (const Json& message : messages.Items())
            if (message["message_id"].AsText() == refused)
                Toast("操作失败");
    };
    // If a reading fails while older messages are shown, they stay and no failure appears over
    // them.
    auto refused = [this] { Failed->SetActive(messages_.Size() == 0); };
    Pages::ReadAll(ListOf(buildobject->SceneId()), asked_.IfWanted(show), Asking::Quiet,
                   asked_.IfWanted(refused));
}
void MessageForm::Show(const Json& list) {
    messages_ = list;
    int count = int(messages_.Size());
    Quiet->SetActive(count == 0);
    if (!rectmain->IsStarted())
        rectmain->Start(count, this, &MessageForm::OnGetMessage);
    // Putting a message first leaves the count as it was, so the rows are refreshed besides.
    rectmain->SetCount(count);
    rectmain->Refresh();
}
Ref<engine::ListRow> MessageForm::OnGetMessage(const Ref<engine::ListView>& list, int index) {
    // The index may belong to a longer list than the present one; an empty row is the answer then.
    if (index < 0 || index >= int(messages_.Size()))
        return {};
    const Json& message = messages_[std::size_t(index)];
    auto row = list->NewRow("item");
    // Keeps a tap on its message when others write and delete.
    row->SetThing(message["message_id"].AsText());
    row->Get<Mox_HL::RoomMessageListItem>()->Init(this, message, index);
    return row;
}

// The list changes in the frame of the answer: a later tap would hit the message that takes the place.
void MessageForm::Manage(const char* path, const std::string& id, Move where) {
    Callback<> move{this, [=, this] { Show(Moved(messages_, id, where)); }};
    // If somebody else has taken the message down, there is nothing to complain about: the new list tells.
    auto refused = [page = Ref(this), id](const Json& refusal) {
        // Noted before ShowChanged, because the reading it starts looks for this id.
        if (page && !WebManager::HasSaidWhy(refusal))
            page->refused_ = id;
        ShowChanged();
    };
    auto worked = [=](const Json&) {
        move();
        ShowChanged();
    };
    SharedCall::Ask(path, {{"scene_id", buildobject->SceneId()}, {"message_id", id}},
                    Callback<Json>(worked), Callback<Json>(refused));
}
void MessageForm::DeleteMessage(const std::string& id) {
    Manage(PROTOCOLS::sceneMessageDelete, id, Move::Away);
}
void MessageForm::TopMessage(const std::string& id) {
    Manage(PROTOCOLS::sceneMessageTop, id, Move::ToTop);
}

// From messages 1, 2, 3 and the id 3, ToTop makes 3, 1, 2 and Away makes 1, 2. The others keep
// their order, and an unknown id changes nothing.
Json MessageForm::Moved(const Json& messages, const std::string& id, Move where) {
    Json first = Json::Array(), others = Json::Array();
    for (const Json& message : messages.Items())
        if (message["message_id"].AsText() != id)
            others.Append(message);
        else if (where == Move::ToTop)
            first.Append(message);
    for (const Json& message : others.Items())
        first.Append(message);
    return first;
}

namespace Mox_HL {

DESCRIBE(RoomMessageListItem, Behaviour, FIELDS(ranltext, Content, Author, deletebtn, topbtn),
         METHODS(OnDelete, OnTop))

void RoomMessageListItem::Init(const Ref<MessageForm>& page, const Json& message, int index) {
    page_ = page;
    id_ = message["message_id"].AsText();
    ranltext->SetText(ToText(index + 1));
    Content->SetText(engine::PeersText(message["message_content"].AsText()));
    Author->SetText(engine::PeersText(message["master"]["nickname"].AsText()));
    // The server decides who may manage a message. Both buttons are set either way, so Init can
    // fill the same row again; the first message has no button to put it first.
    bool isManaged = message["can_del"].AsInt() == 1;
    deletebtn->SetActive(isManaged);
    topbtn->SetActive(isManaged && index > 0);
}

} // namespace Mox_HL
