// ParkourGameMap: the pieces of which courses are put together. Each comes as a small scene with one thing in it, its track.
#pragma once

class BuildsData;
class CustomScenesData;
class ElementData;

class ParkourGameMap final : public Record {
    DESCRIBED(ParkourGameMap)

    void AddSceneData(const std::string& pieceId, const CustomScenesData& piece);
    Shared<BuildsData> Track(const std::string& pieceId) const; // none when the piece has none

    List<Shared<ElementData>> allElementDatas; // of all pieces

private:
    Map<std::string, Shared<BuildsData>> trackDataDict;
};
