// QualityManager: how much work goes into pictures. It applies the levels that the user's settings have, from the
// first frame of each start, and has presets for those who measure what things cost.
// Not in use yet: ConfigList.
#pragma once

#include "core/Singleton.h"

class RoleBase;
namespace engine {
class Camera;
}

class PostEffectQualityConfigData final : public Record {
    DESCRIBED(PostEffectQualityConfigData)
    int all = 0; // 1: the room's volume changes the picture
    int Bloom = 0, HBao = 0;
};

// A preset. Only `id`, a level of engine::Quality, and `post_effect.all` do something.
class QualityConfigData final : public Record {
    DESCRIBED(QualityConfigData)
    int id = 0;
    Text name;
    int peopleShadow = 0, sceneShadow = 0, furnitureob = 0, effecton = 0, terrain = 0,
        secondaryMotion = 0, clothSimulation = 0;
    Shared<PostEffectQualityConfigData> post_effect = Create<PostEffectQualityConfigData>();
};

class QualityManager final : public CSingletion<QualityManager> {
    DESCRIBED(QualityManager)

    // One of the three presets of the graphics page, with all its details.
    static void Choose(int level);

    void Init();
    const List<Shared<QualityConfigData>>& ConfigList() const { return mConfigList; }
    void SetQuality(int id);
    // Its shadows and effects, as the settings are; for a camera that is made later than they were.
    void Apply(engine::Camera& camera) const;

    List<Ref<RoleBase>> GetRoles() const; // the user's avatar, then everybody else's
    void SetSecondaryMotion(bool on);     // of hair and clothes

private:
    void CheckPhone();
    void ChangeQuality(int level);
    void ChangeResolution(int level);
    void ChangeCamera(int);
    void ChangeFrameLimit(int level);
    void ChangeViewDis(int level);

    List<Shared<QualityConfigData>> mConfigList;
    Shared<QualityConfigData> mCurConfig;
};
