/*
 * First setup gathers the text lines, the count and two buttons, then asks for page 1 of the
 * messages of this scene. The answer fills the labels, and closing the message page asks again, so
 * that the board follows what was done there. Both buttons open that same page and then hand it
 * this board. Whether they are seen depends on the last wish sent by event and on the board being
 * hidden or not.
 */
#include "home/placed/MessagePanObject.h"

#include "components/boards/guestbook/MessageForm.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/module/HEventMain.h"
#include "engine/ui/Label.h"
#include "home/placed/PointBtnBar.h"
#include "home/placed/ThingCamera.h"
#include "proto/records/ItemData.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CameraWidth.h"
#include "util/UtilTool.h"

DESCRIBE(MessagePanObject, BuildObject)

using brask::uikit::Emvc;
using Mox_HL::EventType;
using Mox_HL::HEventMain;
using Mox_HL::PointBtnBar;

// -- Its life --------------------------------------------------------------------------------------------------------

static Ref<engine::Label> LabelOf(Node* holder) {
    // Gives null for a missing holder as well as for one without a label, so callers need only one
    // check.
    auto label = holder ? holder->GetBelow<engine::Label>(Inactive::Include) : nullptr;
    if (label)
        label->SetReadsTags(false); // others write it
    return label;
}

void MessagePanObject::OnFirstInit() {
    UtilTool::SetColliderEnabled(this, true);
    viewcamera = ThingCamera::Of(ThisNode());
    if (viewcamera)
        KeepWidthSideways(*viewcamera); // the page covers what is beside the board
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::CLOSE_MESSAGE_VIEW,
                                          {this, &MessagePanObject::RefreshMessage});
    HEventMain::Register<bool>(EventType::SetHomeMessageObj,
                               {this, &MessagePanObject::SetHomeMessageObj});
    auto lines = ThisNode().FindDeep("display_notice");
    // A board without these lines stops here: it has its camera and listens to the events, but
    // gets no count, no buttons and no first request.
    if (!lines)
        return;
    // Children without a label are skipped, so a place in messages is a place among the labels,
    // not among the children.
    for (Node* line : lines->Children())
        if (auto label = LabelOf(line))
            messages.push_back(label);
    auto count = ThisNode().FindDeep("message_count");
    mtext = LabelOf(count.Get());
    addbtnbar = PointBtnBar::Over(ThisNode(), "checkbtn", -50, "yhj_icon_tianjialiuyan.png",
                                  {this, &MessagePanObject::OnClickAddBuild});
    checkbtnbar = PointBtnBar::Over(ThisNode(), "playbtn", 200, "yhj_icon_chakanliuyan.png",
                                    {this, &MessagePanObject::OnClickCheckBuild});
    RefreshMessage();
}

void MessagePanObject::Destroyed() {
    // The camera view is ended and the buttons are cleared while the board's own parts are still
    // there, before the base class does its share.
    ShowCamera(false);
    for (const Bar& bar : {addbtnbar, checkbtnbar})
        if (bar)
            bar->Clear();
    BuildObject::Destroyed();
}

void MessagePanObject::OnHide(bool hide) {
    BuildObject::OnHide(hide);
    // Applies the last wish again, now that hide() may have changed.
    SetHomeMessageObj(showsKeys_);
}
void MessagePanObject::SetHomeMessageObj(bool show) {
    // The wish is kept even while the board is hidden. If show is true on a hidden board, the
    // buttons stay away, and they come back once OnHide runs for its return.
    showsKeys_ = show;
    for (const Bar& bar : {addbtnbar, checkbtnbar})
        if (bar)
            bar->SetVisible(show && !hide());
}

std::string MessagePanObject::SceneId() const {
    return mbuildata ? std::string(mbuildata->scene_id) : "";
}
void MessagePanObject::ShowCamera(bool show) { ThingCamera::Show(viewcamera, show); }

// -- What is on it ---------------------------------------------------------------------------------------------------

void MessagePanObject::RefreshMessage() {
    list_.Ask(PROTOCOLS::sceneMessageList, {{"scene_id", SceneId()}, {"page", 1}},
              Callback<Json>(this, &MessagePanObject::OnMessages));
}
void MessagePanObject::OnMessages(const Json& reply) {
    const Json& list = reply["message_list"];
    // An answer without a total shows as 0.
    if (mtext)
        mtext->SetText(Translated("留言总数:{0}", {list["total"].AsText("0")}));
    // Counts over the labels, not the messages: with 3 labels and 10 messages the first 3 are
    // shown, and the total tells of the rest.
    for (std::size_t i = 0; i < messages.size(); ++i)
        messages[i]->SetText(list["list"][i]["message_content"].AsText());
}

void MessagePanObject::OnClickAddBuild(bool) {
    // The page has to be opened first, because Instance() is asked for it right after; if there is
    // none, the click ends there.
    SendMessage(GameCustomEvent::OPEN_MESSAGE_VIEW);
    if (auto page = MessageForm::Instance())
        page->AddMessage(this);
}
void MessagePanObject::OnClickCheckBuild(bool) {
    SendMessage(GameCustomEvent::OPEN_MESSAGE_VIEW);
    if (auto page = MessageForm::Instance())
        page->CheckMessage(this);
}
