// SceneRoleGlimra: plays the clips of a scene by their names, and tells whoever asked when one has ended.
#pragma once

#include "engine/scene/ClipPlayer.h"

class SceneRoleGlimra final : public Behaviour {
    DESCRIBED(SceneRoleGlimra)

    List<Ref<engine::ClipPlayer>> mGlimras;

    void Play(const std::string& type, const Callback<>& action = {}); // none: an earlier one stays
    void Stop(const std::string& type);
    void Stop();

protected:
    void FirstRun() override;

private:
    void EventOnCompent(const std::string& type);
    Map<std::string, Callback<>> mOnCompentDic;
};
