/*
 * Lists the songs of the content folder and reads them, for BestPart to take a stretch out of what
 * Read gives.
 */
#include "localserver/SongBook.h"

#include "engine/files/Content.h"

using engine::Content;

std::vector<std::string> SongBook::Names() {
    std::vector<std::string> names;
    // The 5 is the slash and ".lrc": "sounds/music/noon.lrc" gives "noon".
    for (const std::string& file : Content::Names("sounds/music/"))
        if (file.ends_with(".lrc"))
            names.push_back(file.substr(file.rfind('/') + 1, file.size() - file.rfind('/') - 5));
    return names;
}

Json SongBook::Read(const std::string& name) {
    auto text = Content::Read("sounds/music/" + name + ".json");
    return text ? Json::Parse(*text).value_or(Json()) : Json();
}

// Ends with the fourth line: begun at 12000 and lasting 2500, it gives 14500.
std::pair<int, int> SongBook::BestPart(const Json& song) {
    const Json &first = song["lines"][2], &last = song["lines"][3];
    return {first["begin_time"].AsInt(), last["begin_time"].AsInt() + last["duration"].AsInt()};
}
