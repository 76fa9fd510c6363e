// ReadBuildMaterial: the surfaces that a user gave to the things in a scene of theirs. The server keeps it beside the
// scene; it comes from RefreshSceneProxy::InitBuildMap.
#pragma once

class BuildObject;
class BuildsData;

namespace MoxSaveMaterial {

class BuildMaterialData;
class SaveMaterialData;

class ReadBuildMaterial final : public Record {
    DESCRIBED(ReadBuildMaterial)
    using Floors = Map<int, List<Ref<BuildObject>>>; // by their numbers, as SceneData has them

    // Before it is stored: takes the surfaces that the placed things have now. They belong to the things in the
    // scene's document by their places, which may be others than `before`. Floors that aren't given stay.
    using Document = List<List<Shared<BuildsData>>>;
    void UpdataSaveData(const Floors& builddic, const Document& before, const Document& now) {
        SaveBuilds(builddic, before, now);
    }
    void SaveBuilds(const Floors& builddic, const Document& before, const Document& now);

    Shared<SaveMaterialData> sceneMatData; // for the whole scene; none when it has none
    // A list for each floor, an entry for each thing.
    List<List<Shared<BuildMaterialData>>> mbuildmaterials;
    Text maps; // the files of their textures, each once, with commas between them
};

} // namespace MoxSaveMaterial
