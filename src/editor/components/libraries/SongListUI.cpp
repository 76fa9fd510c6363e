/*
 * Offers the songs that suit the element being edited and adds chosen ones with starting values of
 * their own. ButDefault compares the element's id with the last one and drops the songs when it
 * differs, so that the next Load asks with the new id. A reply fills offers_ only if that id still
 * holds.
 */
#include "editor/components/libraries/SongListUI.h"

#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "editor/components/DecComponentTotal.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "scene/document/ElementData.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(SongListUI, LibraryPanel)

using AnimatorEditor::PersonList;
using engine::WebRequest;

void SongListUI::ButDefault() {
    auto element = DecComponentTotal::Instance()->dataElement;
    std::string id =
        element && element->elementData ? std::string(element->elementData->element_id) : "";
    // The same element keeps its loaded songs. Without an element the id is empty and is compared
    // like any other.
    if (id != elementId_) {
        elementId_ = id;
        isLoaded_ = false;
        Offer({});
    }
    LibraryUI::ButDefault();
}

void SongListUI::LoadMusicLiberary(const std::string& Element_id, const Callback<bool>& action) {
    auto take = [=, this](const Shared<WebRequest>& request) {
        auto reply = request->Succeeded() ? Json::Parse(request->Body()) : Json();
        // A late reply for an element that has been left counts as failed, or its songs would
        // appear under the present one.
        if (!reply || !(*reply)["music"].IsArray() || Element_id != elementId_)
            return action(false);
        std::vector<Entry> songs;
        for (const Json& one : (*reply)["music"].Items()) {
            auto song = Create<PersonList>();
            song->info = one["music_type_id"].AsText();
            song->desc = one["music_name"].AsText();
            song->pathUrl = one["music_volume"].AsText();
            songs.push_back(song);
        }
        offers_ = songs;
        isLoaded_ = true;
        action(true);
    };
    engine::WebForm form;
    form.Add("token", MainAccountData::Instance()->token).Add("element_id", Element_id);
    auto request = WebRequest::Post(*PROTOCOLS::VantaEditorUrl + PROTOCOLS::sceneElementMusic,
                                    std::move(form));
    request->timeout = 15;
    request->Send({this, take});
}

// Files are named after their songs.
Library::Look SongListUI::LookOf(const PersonList& song) const {
    return {engine::Replace(song.desc, ".mp3", ""), ""};
}

void SongListUI::Take(const Entry& song) {
    // A new entry each time: the offered one uses info and pathUrl for the reply's values, and
    // sharing it would tie repeated additions of a song together.
    auto added = Create<PersonList>();
    added->desc = song->desc;
    added->pathUrl = "100"; // per cent
    added->info = "0";
    added->musicBoxExtend = 500;
    AddDecType(added);
    Toast("添加成功");
}
