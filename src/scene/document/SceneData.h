// SceneData: a scene as it is saved: what stands where, on each of its floors.
// Not in use yet: GetCameraPos, GetCameraErot.
#pragma once

#include "scene/document/BuildsData.h"

class BuildObject;

// The camera of a scene that is only looked at.
class SpecialSceneExtend final : public Record {
    DESCRIBED(SpecialSceneExtend)

    class TranslateSpecialScene final : public Record {
        DESCRIBED(TranslateSpecialScene)
        Vector3 position;
        Quaternion rotate;
    };
    Text pictrue;
    float fov = 0, width = 0, height = 0;
    Shared<TranslateSpecialScene> translate;
};

class SceneData final : public Record {
    DESCRIBED(SceneData)

    List<List<Shared<BuildsData>>> mbuilds; // one list for each floor, the lowest first
    List<double> mfloorhights;              // how high each is
    List<double> camerames;                 // where the editor's camera stood: position and angles
    Shared<SpecialSceneExtend> tqv_Extend;
    Text lightRenderData; // JSON; without it the reply's `scene_light` counts
    Text LightShowData;   // JSON
    Text sceneskymaterial;
    Text ids; // of all its elements, with commas
    Text md5;

    // Takes what stands in the editor, by its floor, with the camera and the light. Floors that aren't given were
    // never opened, and stay. With `savehide` hidden things count too.
    using Floors = Map<int, List<Ref<BuildObject>>>;
    void UpdataSaveData(const Floors& builddic, bool savelocalpos, bool savehide);

    // The same of a home, whose floors aren't parted: who visits it sees all of them.
    void UpdataSaveData(const List<Shared<BuildsData>>& things, float height);

    // What a list of saved things becomes, which know each other by their guids. What isn't among those that stand is
    // still on its way, or couldn't be had this time: it stays as it was.
    using Builds = List<Shared<BuildsData>>;
    static Builds Renew(const Builds& before, const List<Ref<BuildObject>>& standing,
                        bool savelocalpos, bool savehide);
    static void GiveGuids(Builds& things);               // to each its own
    static std::string GuidOf(const BuildObject& build); // "" for one without a record

    Vector3 GetCameraPos() const { return CameraAt(0); }
    Vector3 GetCameraErot() const { return CameraAt(3); }

private:
    void SaveBuilds(const Floors& builddic, bool savelocalpos, bool savehide);
    void SaveTheRest();
    void SaveCameraData();
    void SaveLightRenderData();
    Vector3 CameraAt(std::size_t first) const;
};
