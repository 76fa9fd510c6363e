// ShowUpload: sends a show to the server: its files, then its texts. A lost link is tried again for a while; a lost answer
// makes no second show.
#pragma once

#include "core/util/Latest.h"
#include "engine/web/WebForm.h"
#include "net/http/SharedCall.h"

class ShowUpload final : public Behaviour {
    DESCRIBED(ShowUpload)

    Listeners<float> progress; // of the files on their way, from 0 to 1

    // `done` gets the names that the server gave them, by those of the parts. Several may be on their way.
    void Send(const engine::WebForm& files, const Callback<Json>& done, const Callback<>& failed);
    void Stop() { files_.Next(); } // then nobody hears of any
    // `done` gets the show's "show_id" and "album_id", `failed` what the user is to read.
    void Save(const std::string& image, const engine::WebForm& others, const Callback<Json>& done,
              const Callback<std::string>& failed);

    static void SeePosts(); // the feed opens with the user's own, the newest first

private:
    Routine SendFiles(engine::WebForm files, Callback<Json> done, Callback<> failed);
    Latest files_{this};
};
