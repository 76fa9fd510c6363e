#include "engine/models/LoadModels.h"

#include "engine/base/Worker.h"
#include "engine/models/ModelReader.h"
#include "engine/scene/Assets.h"

namespace engine {

namespace {

struct BinaryFile {
    explicit BinaryFile(std::string read) : bytes(std::move(read)), file(bytes, "") {
        file.DecodePictures();
    }
    const std::string bytes;
    GltfFile file;
};

} // namespace

void LoadModelsLater(std::vector<std::string> names, const Callback<>& then) {
    while (!names.empty()) {
        const std::string name = names.back();
        names.pop_back();
        const Type& type = Model::StaticType();
        auto place = Content::Find(name + ".glb");
        auto bytes = place && !LoadedAssetOf(type, *place) ? place->Read() : Failure("");
        if (!bytes)
            continue;
        static Worker reader(Worker::Rest::IsDropped);
        auto read = [bytes = std::move(*bytes)]() mutable {
            return std::make_shared<BinaryFile>(std::move(bytes));
        };
        auto make = [=, &type, place = *place](const std::shared_ptr<BinaryFile>& binary) {
            if (!then.IsAlive())
                return;
            // What is wrong with it, or lies in other files, is seen to by who asks for the model.
            if (!LoadedAssetOf(type, place))
                if (auto model = ModelReader::Make(binary->file, name))
                    AddAsset(type, place, *model);
            LoadModelsLater(names, then);
        };
        return reader.Run(std::move(read), Callback<std::shared_ptr<BinaryFile>>(make));
    }
    then();
}

} // namespace engine
