/*
 * Brings in a list of models one file after another, then calls back. LoadModelsLater takes names
 * from the end of its list, reads the next file that is needed and gives the bytes to a worker,
 * which parses them and decodes the pictures. Add then makes the model and calls LoadModelsLater
 * with the names that are left. Requests that meet at a file already being read wait for it in
 * `underWay`.
 */
#include "engine/models/LoadModels.h"

#include "engine/base/PerWorld.h"
#include "engine/base/Worker.h"
#include "engine/models/ModelReader.h"
#include "engine/scene/Assets.h"

#include <map>

namespace engine {

namespace {

// `bytes` has to stand before `file`, which keeps views into it. For the same reason the two are
// made in place behind a pointer and stay there.
struct BinaryFile {
    explicit BinaryFile(std::string read) : bytes(std::move(read)), file(bytes, "") {
        file.DecodePictures();
    }
    const std::string bytes;
    GltfFile file;
};

struct Waiting {
    std::vector<std::string> names; // what is still to come
    Callback<> then;
};

} // namespace

static PerWorld<std::map<std::string, std::vector<Waiting>>> underWay; // by the file that is read

static void Add(const std::string& name, const ContentFile& place, BinaryFile& binary) {
    // Empty if a new world has begun meanwhile.
    auto waiting = std::exchange((*underWay)[place.Id()], {});
    // Goes before the calls below, as they may enter new reads here.
    underWay->erase(place.Id());
    std::erase_if(waiting, [](const Waiting& one) { return !one.then.IsAlive(); });
    const Type& type = Model::StaticType();
    // A model that has mistakes or needs other files is left to FindAsset, which reports what is wrong.
    if (!waiting.empty() && !LoadedAssetOf(type, place))
        if (auto model = ModelReader::Make(binary.file, name))
            AddAsset(type, place, *model);
    // The name just read is no longer in these lists, so a file that failed isn't tried again and
    // the rest goes on.
    for (const Waiting& one : waiting)
        LoadModelsLater(one.names, one.then);
}

void LoadModelsLater(std::vector<std::string> names, const Callback<>& then) {
    while (!names.empty()) {
        const std::string name = names.back();
        names.pop_back();
        auto place = Content::Find(name + ".glb");
        if (!place || LoadedAssetOf(Model::StaticType(), *place))
            continue;
        if (auto others = underWay->find(place->Id()); others != underWay->end())
            return others->second.push_back({names, then});
        auto bytes = place->Read();
        if (!bytes)
            continue;
        (*underWay)[place->Id()] = {{names, then}};
        static Worker reader(Worker::Rest::IsDropped);
        auto read = [bytes = std::move(*bytes)]() mutable {
            return std::make_shared<BinaryFile>(std::move(bytes));
        };
        auto made = [=, place = *place](const std::shared_ptr<BinaryFile>& binary) {
            Add(name, place, *binary);
        };
        return reader.Run(std::move(read), Callback<std::shared_ptr<BinaryFile>>(made));
    }
    // With nothing left to read this runs at once, before the caller gets control back.
    then();
}

} // namespace engine
