/*
 * Starts a named clip on each listed player that has it, and keeps one action per clip name until
 * the first of those players reports its end.
 */
#include "components/motion/SceneRoleGlimra.h"

DESCRIBE(SceneRoleGlimra, Behaviour, FIELDS(mGlimras))

void SceneRoleGlimra::FirstRun() {
    for (const auto& player : mGlimras)
        if (player)
            player->finished.Add({this, &SceneRoleGlimra::EventOnCompent});
}

void SceneRoleGlimra::Play(const std::string& type, const Callback<>& action) {
    if (action)
        mOnCompentDic[type] = action;
    for (const auto& player : mGlimras)
        if (player && player->HasClip(type))
            player->Play(type);
}

void SceneRoleGlimra::Stop(const std::string& type) {
    for (const auto& player : mGlimras)
        if (player && player->IsPlaying(type))
            player->Stop();
}
void SceneRoleGlimra::Stop() {
    for (const auto& player : mGlimras)
        if (player)
            player->Stop();
}

void SceneRoleGlimra::EventOnCompent(const std::string& type) {
    auto action = mOnCompentDic.Get(type) ? *mOnCompentDic.Get(type) : Callback<>();
    // Taken out before the call, so that an action which plays the same clip again can store a new
    // one.
    mOnCompentDic.erase(type);
    action();
}
