/*
 * Builds bundles and their manifests out of loose content files, either one by path in Read or all
 * of them into a folder in WriteTo. Read finds the main file for a name, Contents follows the
 * words in its YAML to the other files it needs, and Pack joins these into one bundle that stays
 * in memory. A bundle asked for as a part leaves other models out, and its manifest lists them as
 * dependencies. All of it reads from the folder last given to ServeFrom, or from the content
 * folder if there was none.
 */
#include "localserver/SceneBundles.h"

#include "engine/data/Checksum.h"
#include "engine/data/Yaml.h"
#include "engine/files/BundleWriter.h"
#include "engine/files/Files.h"

#include <filesystem>
#include <set>

using engine::Files;
using engine::Yaml;

namespace {

std::string servedFrom;

const std::string& Folder() { return servedFrom.empty() ? Files::ContentFolder() : servedFrom; }

// Only the last ending goes, so "trees/Oak.Old.glb" gives "oak.old". A name without a slash or a
// dot works as well.
std::string NameOf(const std::string& file) {
    std::string name = file.substr(file.rfind('/') + 1);
    return engine::ToLower(name.substr(0, name.rfind('.')));
}

// The file that is there for a name, wherever it lies. Manifests write names small.
std::string FindThing(const std::string& kind, const std::string& name) {
    // The order decides: the first folder with a match wins, whatever its ending, and only within
    // one folder does the ending count.
    std::vector<std::string> folders = {"models/", "templates/", "materials/", "pictures/"};
    if (kind == "baking")
        folders.insert(folders.begin(), "scenes/");
    if (kind == "caizhi" || kind == "photo") // materials and filters
        folders = {"materials/"};
    for (const std::string& folder : folders) {
        auto files = Files::Walk(Folder() + "/" + folder);
        for (const char* ending : {".yaml", ".glb", ".gltf", ".png"}) // a template before its model
            for (const std::string& file : files)
                if (NameOf(file) == engine::ToLower(name) && file.ends_with(ending))
                    return folder + file;
    }
    return "";
}

// What a word of a template means; "" when it is no file.
std::string FileOf(const std::string& word) {
    // The empty folder comes first, for words that bring their own path: "models/lamp" becomes
    // "models/lamp.yaml" if that is a file, otherwise "models/lamp.glb".
    static const std::vector<std::pair<std::string, std::vector<std::string>>> kinds = {
        {"", {".yaml", ".glb", ".gltf"}},
        {"templates/", {".yaml"}},
        {"materials/", {".yaml"}},
        {"animators/", {".yaml"}},
        {"pictures/", {".png", ".jpg", ".webp"}},
        {"sounds/", {".ogg", ".mp3", ".wav"}}};
    for (const auto& [folder, endings] : kinds)
        for (const std::string& ending : endings)
            if (auto path = Files::Below(Folder(), folder + word + ending);
                path && Files::IsFile(*path))
                return folder + word + ending;
    return "";
}

// Gathers what a bundle holds, starting from its main file. With isWhole models are packed along;
// without it they only go into `needs` and are not followed any further.
struct Contents {
    std::set<std::string> files;
    std::set<std::string> needs; // models that have bundles of their own

    void Add(const std::string& file, bool isWhole) {
        // The file is noted before its words are followed, so templates that name each other in a
        // circle come to an end. YAML that can't be parsed still counts as a file, but adds
        // nothing else.
        if (!files.insert(file).second || !file.ends_with(".yaml"))
            return;
        auto yaml = Yaml::Parse(Files::Read(Folder() + "/" + file).value_or(""), file);
        if (yaml)
            AddWords(*yaml, isWhole);
    }
    void AddWords(const Yaml& part, bool isWhole) {
        for (const auto& member : part.Members())
            AddWords(member.value, isWhole);
        for (const Yaml& item : part.Items())
            AddWords(item, isWhole);
        std::string file = part.AsText().empty() ? "" : FileOf(part.AsText());
        // A model already among the files, such as the main one naming itself, is no dependency.
        if (file.starts_with("models/") && !isWhole && !files.contains(file))
            needs.insert(file);
        else if (!file.empty())
            Add(file, isWhole);
    }
};

// Clients look for textures among the pictures only.
std::string Inside(const std::string& file) {
    // "materials/lut/warm.png" goes in as "pictures/lut/warm.png". The main file and the added
    // ones both have to pass through here, or the bundle would name a main file it doesn't hold.
    constexpr std::string_view materials = "materials/";
    const bool isPicture = file.starts_with(materials) && file.ends_with(".png");
    return isPicture ? "pictures/" + file.substr(materials.size()) : file;
}

// Packing takes its time, and manifest and bundle want the same.
Result<std::string> Pack(const std::string& main, const std::set<std::string>& files) {
    static std::map<std::string, std::string> packed;
    // The key holds the main file and the time of change of each file, so an edited file leads to
    // a new bundle. The one packed before stays in memory under its old key.
    std::string key = main;
    for (const std::string& file : files) {
        auto changed = std::filesystem::last_write_time(Folder() + "/" + file);
        key += Format("|{0}|{1}", file, changed.time_since_epoch().count());
    }
    std::string& bytes = packed[key];
    // Empty means not packed yet. A failure leaves it empty, so the next call tries again.
    if (!bytes.empty())
        return bytes;
    engine::BundleWriter writer({.main = Inside(main)});
    for (const std::string& file : files) {
        auto read = Files::Read(Folder() + "/" + file);
        if (!read)
            return read;
        writer.Add(Inside(file), *read);
    }
    auto written = writer.Finish();
    if (written)
        bytes = *written;
    return written;
}

// The CRC is taken over the finished bundle, so `bytes` has to be exactly what clients get for the
// same path without the ending.
std::string Manifest(const std::string& bytes, const Contents& contents,
                     const std::string& system) {
    std::string text =
        Format("ManifestFileVersion: 0\nCRC: {0}\nAssets:\n", engine::Checksum(bytes));
    for (const std::string& file : contents.files)
        text += "- " + file + "\n";
    text += "Dependencies:\n";
    // Names are written small here, and FindThing compares without regard to case, so they still
    // lead back to the file.
    for (const std::string& needed : contents.needs)
        text +=
            Format("- /build/{0}/prefab/{1}\n", system == "ios" ? "ios" : "and", NameOf(needed));
    return text;
}

} // namespace

void SceneBundles::ServeFrom(const std::string& folder) { servedFrom = folder; }

bool SceneBundles::IsOne(const std::string& path) {
    return path.contains("/android/") || path.contains("/ios/");
}

// "prefab/ios/lamp" is a whole bundle, "prefab/ios/prefab/lamp" a part, and the latter with
// ".manifest" its manifest. Only parts have manifests; for a whole bundle the name is left empty
// and the call fails.
Result<std::string> SceneBundles::Read(const std::string& path) {
    auto parts = engine::Split(path, "/"); // the kind, the system, the name
    constexpr std::string_view ending = ".manifest";
    std::string name = parts.back();
    bool isManifest = name.ends_with(ending), isPart = parts.size() == 4 && parts[2] == "prefab";
    if (isManifest)
        name.resize(name.size() - ending.size());
    std::string main = isManifest && !isPart ? "" : FindThing(parts[0], name);
    if (main.empty())
        return engine::Failure("there is no bundle " + path);
    Contents contents;
    contents.Add(main, !isPart);
    auto bytes = Pack(main, contents.files);
    if (bytes && isManifest)
        return Manifest(*bytes, contents, parts[1]);
    return bytes;
}

// Clients ask for a name as lists write it, and small where a manifest names it.
Result<void> SceneBundles::WriteTo(const std::string& folder) {
    auto write = [&](const std::string& path) -> Result<void> {
        auto bytes = Read(path);
        return bytes ? Files::Write(folder + "/" + path, *bytes) : engine::Failure(bytes.error());
    };
    const std::pair<const char*, const char*> kinds[] = {{"prefab", "/models/"},
                                                         {"baking", "/scenes/"},
                                                         {"caizhi", "/materials/"},
                                                         {"photo", "/materials/lut/"}};
    for (const auto& [kind, place] : kinds) {
        std::set<std::string> names;
        for (const std::string& file : Files::Walk(Folder() + place)) {
            const bool isPicture = // filters, and what glossy things mirror
                file.ends_with(".png") && std::string_view(place).starts_with("/materials/");
            if (file.ends_with(".yaml") || file.ends_with(".glb") || isPicture) {
                std::size_t start = file.rfind('/') + 1;
                // "Lamp.glb" gives both "lamp" and "Lamp", and the set keeps one when they are
                // equal.
                names.insert({NameOf(file), file.substr(start, file.rfind('.') - start)});
            }
        }
        std::vector<std::string> paths;
        // The system changes only the path and the manifest, so the second one gets its bundles
        // from what Pack remembers.
        for (const std::string system : {"android", "ios"})
            for (const std::string& name : names) {
                paths.push_back(Format("{0}/{1}/{2}", kind, system, name));
                if (std::string(kind) != "prefab")
                    continue;
                paths.push_back(Format("prefab/{0}/prefab/{1}", system, name));
                // Takes the path of the part just added, so it has to follow directly after it.
                paths.push_back(paths.back() + ".manifest");
            }
        for (const std::string& path : paths)
            if (auto written = write(path); !written)
                return written;
    }
    for (const char* system : {"android", "ios"})
        if (auto written = Files::Write(Format("{0}/config/modelsize_{1}.json", folder, system),
                                        Sizes().Write());
            !written)
            return written;
    return {};
}

// Sizes are those of the .glb files in bytes, written as text, not those of the bundles. Names
// keep their case, so "Lamp.glb" is found under "prefab/Lamp".
Json SceneBundles::Sizes() {
    Json sizes = Json::Object();
    for (const std::string& file : Files::Walk(Folder() + "/models"))
        if (file.ends_with(".glb")) {
            std::string name = file.substr(file.rfind('/') + 1);
            sizes.Set("prefab/" + name.substr(0, name.rfind('.')),
                      ToText(Files::Size(Folder() + "/models/" + file)));
        }
    return sizes;
}
