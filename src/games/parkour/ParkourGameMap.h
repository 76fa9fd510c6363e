// ParkourGameMap: the pieces of which courses are put together. Each comes as a small scene with one thing in it, its track.
//
//   ParkourGameMap::Load({"1", "11", "2"}, {this, &ParkourGame::OnPieces}); // which may lack some
#pragma once

class BuildsData;
class CustomScenesData;
class ElementData;

class ParkourGameMap final : public Record {
    DESCRIBED(ParkourGameMap)

    static void Load(const std::vector<std::string>& pieceIds,
                     const Callback<Shared<ParkourGameMap>>& done);
    Shared<BuildsData> Track(const std::string& pieceId) const; // none when the piece can't be had
    bool HasAll(const std::vector<std::string>& pieceIds) const;

    List<Shared<ElementData>> allElementDatas; // of all pieces

private:
    void AddSceneData(const std::string& pieceId, const CustomScenesData& piece);
    void Read(const std::string& pieceId, const std::string& file);

    Map<std::string, Shared<BuildsData>> trackDataDict;
};
