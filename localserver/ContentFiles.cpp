/*
 * Turns the path of a request into the contents of a file, with checks that run from special to
 * general. Uploads come first, then the tables, models and scene bundles; what is left has its
 * first folder replaced by one of the content's own and is read there.
 */
#include "localserver/ContentFiles.h"

#include "config/tables/BuiltInTables.h"
#include "engine/files/Content.h"
#include "engine/files/Files.h"
#include "localserver/Answers.h"
#include "localserver/SceneBundles.h"
#include "localserver/Uploads.h"

// Clients put the version into a path, or leave it out. There is one version of everything here.
Result<std::string> ContentFiles::Read(const std::string& path) {
    // "config/1.0.74/table.json" gives the folder "config", the name "1.0.74/table.json" and the
    // last part "table.json". Without a slash, rfind gives npos, which plus 1 is 0, so last is the
    // whole path.
    auto slash = path.find('/');
    std::string folder = path.substr(0, slash);
    std::string name = slash == path.npos ? "" : path.substr(slash + 1);
    std::string last = path.substr(path.rfind('/') + 1);
    if (auto upload = Uploads::Read(last))
        return upload;
    if (folder == "config" && last == "table.json") {
        auto tables = BuiltInTables();
        return tables ? Result<std::string>(tables->Write()) : engine::Failure(tables.error());
    }
    // Has to follow the check for table.json, since it answers every other path under config.
    if (folder == "config")
        return SceneBundles::Sizes().Write();
    if (folder == "prefab" && last.ends_with(".obj")) // models that everybody has
        return engine::Files::Read(Answers::Folder() + "/models/" + last);
    if (SceneBundles::IsOne(path))
        return SceneBundles::Read(path);
    // "icon/heads/03.png" is read from "pictures/heads/03.png".
    if (folder == "icon" || folder == "avatar" || folder == "album" || folder == "photo")
        folder = last.ends_with(".mp4")   ? "films"
                 : last.ends_with(".mp3") ? "sounds/music"
                                          : "pictures";
    if (folder == "video")
        folder = "films";
    if (folder == "mask")
        folder = "models/avatar";
    if (folder == "voice")
        folder = "sounds/Audio";
    if (folder == "music") {
        folder = "sounds/music";
        if (!last.contains('.')) // some lists name a song by its title alone
            name += ".mp3";
    }
    if (folder == "language") {
        folder = "languages";
        // Only the last part is kept, which drops a version in between.
        name = last;
    }
    return engine::Content::Read(folder + "/" + name);
}

std::string ContentFiles::PictureOf(const std::string& name) {
    const std::string folder = "pictures/";
    auto file = engine::Content::Find(folder + name, {".webp", ".png"});
    return file ? file->name.substr(folder.size()) : "";
}
