/*
 * Loads the films to choose from and turns each item of the reply into an entry, whose address is
 * the CDN base, "/album/" and the file name. Load stores the entries and sets isLoaded_ before it
 * reports success, so whoever hears of it can read them at once. A failed request changes neither.
 */
#include "editor/components/libraries/ScreenListUI.h"

#include "config/account/MainAccountData.h"
#include "net/http/SharedCall.h"

DESCRIBE(ScreenListUI, LibraryPanel)

using AnimatorEditor::ScreenVideoSelect;

void ScreenListUI::Load(const Callback<bool>& done) {
    auto take = [=, this](const Json& reply) {
        std::vector<Entry> films;
        for (const Json& one : reply["video_list"].Items()) {
            auto film = Create<ScreenVideoSelect>();
            film->videoName = one["video_url"].AsText();
            film->video_url = MainAccountData::Instance()->cdn_url + "/album/" + film->videoName;
            film->video_img = one["video_img"].AsText();
            film->video_type = one["video_type"].AsText();
            films.push_back(film);
        }
        offers_ = films;
        isLoaded_ = true;
        done(true);
    };
    SharedCall::Ask(
        PROTOCOLS::roomVideoList, {}, {this, take}, [done](const Json&) { done(false); },
        Asking::Quiet);
}

Library::Look ScreenListUI::LookOf(const ScreenVideoSelect& film) const {
    // The name comes from video_url, which a saved film has as well.
    return {ScreenVideoSelect::NameOf(film.video_url), film.video_img, DownType::Album};
}

// The same film may be there twice.
void ScreenListUI::Take(const Entry& entry) { AddDecType(engine::Clone(entry)); }
