/*
 * Changes the picture on a television when the clip of whoever sits there says so: OnBegin hangs
 * ShowNext on the avatar's clip events, and ShowNext puts the next texture on the screen.
 */
#include "components/furniture/WatchTvInterAction.h"

#include "engine/draw/Renderer.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/Texture.h"
#include "engine/scene/Assets.h"
#include "player/AnimatorEditorEvent.h"
#include "player/PlayerSet.h"

DESCRIBE(WatchTvInterAction, CommonInter, FIELDS(TVMeshrender))

void WatchTvInterAction::OnBegin(PlayerSet& avatar) {
    if (auto clips = avatar.ThisNode().GetBelow<AnimatorEditorEvent>())
        clips->WatchTvAction = {this, &WatchTvInterAction::ShowNext};
}

void WatchTvInterAction::ShowNext() {
    constexpr const char* watchTvPath[] = {"watchtv1", "watchtv2", "watchtv3"};
    // Goes round 1, 2, 0 from the initial 0, so the first change shows watchtv2 and the third
    // watchtv1.
    Curretid = (Curretid + 1) % int(std::size(watchTvPath));
    auto picture = engine::FindAsset<engine::Texture>(std::string("texture/interact/watchtv/") +
                                                      watchTvPath[Curretid]);
    if (auto screen = picture && TVMeshrender ? TVMeshrender->OwnMaterial() : nullptr)
        screen->SetTexture("_BaseMap", *picture);
}
