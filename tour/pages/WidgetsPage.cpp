#include "tour/pages/WidgetsPage.h"

#include "engine/controls/InputField.h"
#include "engine/scene/Tween.h"
#include "engine/ui/Label.h"

DESCRIBE(WidgetsPage, Behaviour, FIELDS(mSize, mDialog, mToast),
         METHODS(SetSize, CheckRoomName, OpenDialog, CloseDialog))

void WidgetsPage::SetSize(float part) { mSize->SetText(Format("{0}%", int(part * 100))); }

void WidgetsPage::CheckRoomName(std::string name) {
    auto room = ThisNode().FindDeep("Room")->GetBelow<engine::InputField>();
    room->SetWrong(name == "Moon garden" ? "Someone already has a room with this name." : "");
}

void WidgetsPage::OpenDialog() { mDialog->SetActive(true); }

void WidgetsPage::CloseDialog() {
    mDialog->SetActive(false);
    mToast->SetActive(true);
    engine::CallLater(mToast, 3, {mToast, [toast = mToast] { toast->SetActive(false); }});
}
