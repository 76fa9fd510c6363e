// ReadBuildMaterial: the surfaces that a user gave to the things in a scene of theirs. The server keeps it beside the
// scene; it comes from WebController::InitBuildMap.
#pragma once

class BuildObject;

namespace MoxSaveMaterial {

class BuildMaterialData;
class SaveMaterialData;

class ReadBuildMaterial final : public Record {
    DESCRIBED(ReadBuildMaterial)
    using Floors = Map<int, List<Ref<BuildObject>>>; // by their numbers, as SceneData has them

    // Before it is stored: takes the surfaces that the placed things have now. Floors that aren't given stay.
    void UpdataSaveData(const Floors& builddic) { SaveBuilds(builddic); }
    void SaveBuilds(const Floors& builddic);

    Shared<SaveMaterialData> sceneMatData; // for the whole scene; none when it has none
    List<List<Shared<BuildMaterialData>>>
        mbuildmaterials; // a list for each floor, an entry for each thing
    Text maps;           // the files of their textures, each once, with commas between them
};

} // namespace MoxSaveMaterial
