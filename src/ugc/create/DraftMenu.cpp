/*
 * Runs the menu for one scene at a time. Show keeps the scene in data and goes back from the
 * naming part to the menu; the other methods act on that kept scene, through OwnScenes or, for
 * deleting, a message with its id. So Show has to come before any of the handlers.
 */
#include "ugc/create/DraftMenu.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/module/MoxEventType.h"
#include "engine/controls/InputField.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "net/http/WebManager.h"
#include "social/centre/sections/OwnScenes.h"
#include "ui/dialogs/PromptController.h"

DESCRIBE(DraftMenu, Behaviour,
         FIELDS(SceneName, PublicText, PublicIcon, nameinput, Menu, Naming, Public, Delete),
         METHODS(Close, EditorName, EditorSceneName, EditorPublic, OpenDelete))

void DraftMenu::Show(const Shared<SceneListData>& scene) {
    data = scene;
    ThisNode().SetActive(true);
    SceneName->SetText(engine::PeersText(Translated(scene->scene_name)));
    Menu->SetActive(true);
    Naming->SetActive(false);
    Delete->SetActive(!OwnScenes::IsHome(*scene));
    ShowStatus();
}

void DraftMenu::ShowStatus() {
    // DraftView calls this on each change of a scene, even when no menu has been opened yet and
    // data is still empty.
    if (!data)
        return;
    Public->SetActive(OwnScenes::IsPublished(*data) && !OwnScenes::IsHome(*data));
    const bool isPublic = OwnScenes::StatusOf(*data) == OwnScenes::Public;
    // Text and icon name what a tap will do, not how things are: a public scene offers "只给自己看"
    // with the lock.
    ShowTranslated(PublicText, isPublic ? "只给自己看" : "公开给大家");
    PublicIcon->SetIcon(isPublic ? "lock" : "world");
}

void DraftMenu::Close() { ThisNode().SetActive(false); }

void DraftMenu::EditorName() {
    Menu->SetActive(false);
    Naming->SetActive(true);
    nameinput->SetText(data->scene_name);
    nameinput->Activate();
}

void DraftMenu::EditorSceneName() {
    const std::string name(engine::Trim(nameinput->Text()));
    if (name.empty())
        return PromptController::Instance()->OpenPhotoGraph("名字不能为空");
    // By the time of the answer Show may have put another scene into the menu; that menu then
    // stays open.
    auto done = [this, scene = data](bool isRenamed) {
        if (isRenamed && scene == data)
            Close();
    };
    OwnScenes::Rename(data, name, {this, done});
}

void DraftMenu::EditorPublic() {
    Close();
    OwnScenes::SetPublic(data, OwnScenes::StatusOf(*data) != OwnScenes::Public);
}

void DraftMenu::OpenDelete() {
    Close();
    Watcher::Dispatch(MoxEventType::OpenDeleDraft, data->scene_id);
}
